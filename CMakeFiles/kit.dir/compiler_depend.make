# Empty compiler generated dependencies file for kit.
# This may be replaced when dependencies are built.
