# Empty compiler generated dependencies file for picture.
# This may be replaced when dependencies are built.
