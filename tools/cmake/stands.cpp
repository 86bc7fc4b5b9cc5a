// Exits at once with success, as main returns zero by default.
int main() {}
