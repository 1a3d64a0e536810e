// Ui: brings the user interface into the frame.
#pragma once

namespace engine {

class Ui {
public:
    // After Graphics::JoinFrame, and after what feeds and begins Input. Pointer events come in the Input phase; layouts
    // act and canvases are filled before the first camera draws.
    static void JoinFrame();
};

// Makes the components of this folder known.
void RegisterUiTypes();

}  // namespace engine
