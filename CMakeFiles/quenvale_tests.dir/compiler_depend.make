# Empty compiler generated dependencies file for quenvale_tests.
# This may be replaced when dependencies are built.
