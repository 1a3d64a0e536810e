/*
 * Reads the available memory from /proc/meminfo at intervals and raises an event at each check
 * that finds too little.
 */
#include "engine/platform/MemoryWatch.h"

#include <algorithm>
#include <fstream>
#include <string>

#include "engine/core/Time.h"
#include "engine/platform/Application.h"

namespace engine {

namespace {

constexpr double Interval = 10;                                // seconds
constexpr int64_t EnoughKilobytes = 256 * 1024, ShareOf = 20;  // or a twentieth of all, if that is less

}  // namespace

bool MemoryWatch::IsShort(std::istream& information) {
    int64_t total = 0, available = -1, value = 0;
    std::string name, unit;
    // Ends at MemAvailable, so MemTotal has to come earlier, as it does on Linux. A file that
    // didn't open leaves -1.
    while (available < 0 && information >> name >> value && std::getline(information, unit)) {
        if (name == "MemTotal:") total = value;
        if (name == "MemAvailable:") available = value;
    }
    // In kilobytes: with 16 GiB a twentieth is 838860, so 262144 is the limit; with 4 GiB it is
    // 209715.
    return available >= 0 && available < std::min(EnoughKilobytes, total / ShareOf);
}

void MemoryWatch::Check() {
    static double next = Interval;
    if (Time::RealNow() < next) return;
    next = Time::RealNow() + Interval;
    std::ifstream information("/proc/meminfo");
    if (IsShort(information)) Application::Raise(ApplicationEvent::LowMemory);
}

}  // namespace engine
