// Makes the components, asset classes and file kinds of this folder known.
#pragma once

namespace engine {

void RegisterGraphicsTypes();

}  // namespace engine
