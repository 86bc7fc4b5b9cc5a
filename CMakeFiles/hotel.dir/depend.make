# Empty dependencies file for hotel.
# This may be replaced when dependencies are built.
