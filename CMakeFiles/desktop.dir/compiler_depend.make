# Empty compiler generated dependencies file for desktop.
# This may be replaced when dependencies are built.
