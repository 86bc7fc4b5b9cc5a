# Empty dependencies file for SoundBench.
# This may be replaced when dependencies are built.
