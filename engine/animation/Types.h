// Makes the components, asset classes and file kinds of this folder known.
#pragma once

namespace engine {

void RegisterAnimationTypes();

}  // namespace engine
