#pragma once

namespace engine {

// The main thread is the one that runs the frames. Nodes, references, routines and assets belong to it; debug builds
// check that no other makes or ends an object.
bool IsMainThread();

}  // namespace engine
