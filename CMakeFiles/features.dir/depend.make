# Empty dependencies file for features.
# This may be replaced when dependencies are built.
