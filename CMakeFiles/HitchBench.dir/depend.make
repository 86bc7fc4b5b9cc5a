# Empty dependencies file for HitchBench.
# This may be replaced when dependencies are built.
