# Empty compiler generated dependencies file for ui_stands.
# This may be replaced when dependencies are built.
