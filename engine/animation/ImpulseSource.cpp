/*
 * Keeps the running impulses of all sources in one list, each with a copy of its source's numbers,
 * and adds up their shakes when asked.
 */
#include "engine/animation/ImpulseSource.h"

#include <vector>

#include "engine/core/Time.h"

namespace engine {

namespace {

struct Impulse {
    Ref<ImpulseSource> source;
    std::shared_ptr<ShakeSignal> signal;
    float sustainTime, decayTime, gain;
    double start;

    double Elapsed() const { return Time::Now() - start; }
    float Strength() const {
        double elapsed = Elapsed();
        if (elapsed <= sustainTime) return 1;
        // With 0.2 seconds sustained and 0.7 of decay, 0.55 seconds give 1 - 0.35 / 0.7 = 0.5.
        return static_cast<float>(std::max(1 - (elapsed - sustainTime) / decayTime, 0.0));
    }
};
std::vector<Impulse> impulses;

}  // namespace

void ImpulseSource::Generate() {
    if (signal) impulses.push_back({this, signal, sustainTime, decayTime, gain, Time::Now()});
}

Shake ImpulseSource::Now() {
    // Finished impulses leave the list only here, when the sum is asked for.
    std::erase_if(impulses, [](const Impulse& impulse) { return !impulse.source || impulse.Strength() == 0; });
    Shake sum;
    for (const Impulse& impulse : impulses) sum += impulse.signal->At(impulse.Elapsed()) * (impulse.gain * impulse.Strength());
    return sum;
}

}  // namespace engine
