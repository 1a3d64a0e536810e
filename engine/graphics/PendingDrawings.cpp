#include "engine/graphics/PendingDrawings.h"

#include <epoxy/gl.h>

#include <deque>

namespace engine {

namespace {

struct Drawing {
    GLsync end, held;  // two of the same: the one that is waited for lets go of its fence
};
std::deque<Drawing> drawings;  // the newest last

void ForgetOldest() {
    glDeleteSync(drawings.front().end);
    glDeleteSync(drawings.front().held);
    drawings.pop_front();
}

}  // namespace

void PendingDrawings::Add() {
    constexpr GLuint64 Longest = 1'000'000'000;  // nanoseconds
    constexpr size_t Most = 3;                   // a frame is two: the picture, and its way into the window
    auto fence = [] { return glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0); };
    const GLsync end = fence();
    drawings.push_back({end, fence()});
    if (drawings.size() <= Most) return;
    glClientWaitSync(drawings[1].end, GL_SYNC_FLUSH_COMMANDS_BIT, Longest);
    ForgetOldest();
}

void PendingDrawings::Finish() {
    glFinish();
    while (!drawings.empty()) ForgetOldest();
}

}  // namespace engine
