#include "engine/animation/ImpulseSource.h"

#include <vector>

#include "engine/core/Time.h"

namespace engine {

namespace {

struct Impulse {
    std::shared_ptr<ShakeSignal> signal;
    float sustainTime, decayTime, gain;
    double start;

    double Elapsed() const { return Time::UnscaledNow() - start; }
    float Strength() const {
        double elapsed = Elapsed();
        if (elapsed <= sustainTime) return 1;
        return static_cast<float>(std::max(1 - (elapsed - sustainTime) / decayTime, 0.0));
    }
};
std::vector<Impulse> impulses;

}  // namespace

void ImpulseSource::Generate() const {
    if (signal) impulses.push_back({signal, sustainTime, decayTime, gain, Time::UnscaledNow()});
}

Shake ImpulseSource::Now() {
    std::erase_if(impulses, [](const Impulse& impulse) { return impulse.Strength() == 0; });
    Shake sum;
    for (const Impulse& impulse : impulses) sum += impulse.signal->At(impulse.Elapsed()) * (impulse.gain * impulse.Strength());
    return sum;
}

}  // namespace engine
