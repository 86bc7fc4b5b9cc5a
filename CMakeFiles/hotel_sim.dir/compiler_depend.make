# Empty compiler generated dependencies file for hotel_sim.
# This may be replaced when dependencies are built.
