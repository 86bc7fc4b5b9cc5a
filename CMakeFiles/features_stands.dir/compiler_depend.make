# Empty compiler generated dependencies file for features_stands.
# This may be replaced when dependencies are built.
