# Empty compiler generated dependencies file for app_stands.
# This may be replaced when dependencies are built.
