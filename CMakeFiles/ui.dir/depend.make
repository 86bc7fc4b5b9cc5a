# Empty dependencies file for ui.
# This may be replaced when dependencies are built.
