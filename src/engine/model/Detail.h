#pragma once

namespace engine {

/// `Far`: seen from afar, where a metre takes some 50 pixels; edges and curves of a few pixels are simplified.
enum class Detail { Near, Far };

/// How many sides a round shape gets: `wished`, or by its radius when that is 0; often fewer for `Far`.
int SidesFor(float radius, int wished, Detail detail);

/// The factor by which a polygon is widened for `Far`, so that it covers as much of the picture as the true circle.
float WidthFor(float sides, Detail detail);

/// The radius of rounded edges; 0 where nobody would see them.
float RoundFor(float round, Detail detail);

}  // namespace engine
