#pragma once

namespace engine {

/// From afar a metre takes some 50 pixels: what is smaller than one of them isn't built.
enum class Detail { Near, Far };

/// How many sides a round thing gets; those that are wished for (0: none) are the most.
int SidesFor(float radius, int wished, Detail detail);

/// How far the corners of a circle of few sides lie outside of it, so that from afar it covers as much.
float WidthFor(float sides, Detail detail);

/// What is left of round edges.
float RoundFor(float round, Detail detail);

}  // namespace engine
