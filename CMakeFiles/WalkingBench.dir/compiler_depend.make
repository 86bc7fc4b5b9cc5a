# Empty compiler generated dependencies file for WalkingBench.
# This may be replaced when dependencies are built.
