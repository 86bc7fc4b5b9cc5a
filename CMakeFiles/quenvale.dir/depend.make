# Empty dependencies file for quenvale.
# This may be replaced when dependencies are built.
