# Empty compiler generated dependencies file for economy.
# This may be replaced when dependencies are built.
