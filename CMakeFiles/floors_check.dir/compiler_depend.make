# Empty custom commands generated dependencies file for floors_check.
# This may be replaced when dependencies are built.
