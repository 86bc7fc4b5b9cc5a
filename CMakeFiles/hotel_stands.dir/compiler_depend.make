# Empty compiler generated dependencies file for hotel_stands.
# This may be replaced when dependencies are built.
