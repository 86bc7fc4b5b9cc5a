# Empty dependencies file for core_stands.
# This may be replaced when dependencies are built.
