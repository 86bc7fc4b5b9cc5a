#pragma once

namespace engine {

/// Seconds of the life of this thread: those in which it worked, and those in which it waited for others of this
/// program. Not those in which other programs had its processor, so a busy machine measures like an idle one.
double ThreadSeconds();

}  // namespace engine
