# Empty dependencies file for AnimationBench.
# This may be replaced when dependencies are built.
