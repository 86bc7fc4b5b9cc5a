# Empty dependencies file for DrawingBench.
# This may be replaced when dependencies are built.
