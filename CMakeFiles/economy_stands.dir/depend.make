# Empty dependencies file for economy_stands.
# This may be replaced when dependencies are built.
