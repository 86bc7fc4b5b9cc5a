# Empty compiler generated dependencies file for kit_stands.
# This may be replaced when dependencies are built.
