// MemoryWatch: raises ApplicationEvent::LowMemory, every ten seconds, while the computer has hardly any memory left.
#pragma once

#include <iosfwd>

namespace engine {

class MemoryWatch {
public:
    static void Check();  // in each frame
    // By what the system tells in /proc/meminfo. False when it tells nothing.
    static bool IsShort(std::istream& information);
};

}  // namespace engine
