/*
 * Turns points with handles into a chain of straight pieces and finds places on it by the distance
 * travelled. The chain is rebuilt by the first question for the length after dirty was set, so
 * code that reads the pieces has to ask for the length before.
 */
#include "game/render/motion/BezierCurveData.h"

namespace game::Bezier {

namespace {

bool IsSet(const Vector3& handle) {
    constexpr float Smallest = 1e-10f;  // its length squared
    return glm::dot(handle, handle) >= Smallest;
}

}  // namespace

BezierCurveData::Segment::Segment(const Vector3& from, const Vector3& to)
    : startPoint(from), endPoint(to), length(glm::distance(from, to)) {
    direction = length > 0 ? (to - from) / length : Vector3(0);
}

Vector3 BezierCurveData::Segment::At(float distance) const {
    return distance >= 0 && distance <= length ? startPoint + direction * distance : startPoint;
}

void BezierCurveData::SetClose(bool value) {
    if (value != _close) dirty = true;
    _close = value;
}

float BezierCurveData::length() {
    if (dirty) Rebuild();
    return _length;
}

void BezierCurveData::Rebuild() {
    segments.clear();
    for (size_t i = 1; i < points.size(); i++) BuildSegments(points[i - 1], points[i]);
    if (_close && !points.empty()) BuildSegments(points.back(), points.front());
    _length = 0;
    for (const Segment& segment : segments) _length += segment.length;
    dirty = false;
}

void BezierCurveData::BuildSegments(const BezierPointData& from, const BezierPointData& to) {
    Vector3 last = from.position;
    // Step 0 ends where the portion starts, so the first piece has no length, and a resolution of
    // 30 gives 31 pieces. The max keeps a resolution of 0 from dividing 0 by 0.
    for (int i = 0; i <= resolution; i++) {
        const Vector3 next = EvaluatePortion(from, to, static_cast<float>(i) / static_cast<float>(std::max(resolution, 1)));
        segments.emplace_back(last, next);
        last = next;
    }
}

Vector3 BezierCurveData::EvaluatePortion(const BezierPointData& from, const BezierPointData& to, float share) {
    const bool leaves = IsSet(from.handle2), arrives = IsSet(to.handle1);
    const Vector3 start = from.position, end = to.position, out = start + from.handle2, in = end + to.handle1;
    const float rest = 1 - share;
    if (leaves && arrives)
        return rest * rest * rest * start + 3 * rest * rest * share * out + 3 * rest * share * share * in +
               share * share * share * end;
    // With one handle the curve is quadratic: from (0, 0) with a way out of (1, 1) to (2, 0), the
    // middle is 0.5 * (1, 1) + 0.25 * (2, 0) = (1, 0.5).
    if (leaves || arrives) return rest * rest * start + 2 * rest * share * (leaves ? out : in) + share * share * end;
    return start + (end - start) * share;
}

Vector3 BezierCurveData::GetPointAtDistance(float distance) {
    if (points.empty()) return Vector3(0);
    if (distance <= 0 || length() <= 0) return points.front().position;
    // On a curve of length 10, a distance of 25 is 2 laps and 5 units: the point at 5, moved by
    // twice the end point. The copies join up if the first point lies at the origin.
    const float laps = std::trunc(distance / _length);
    distance -= _length * laps;

    // The last piece counts as its end.
    const Vector3 end = GetEndPoint();
    for (size_t i = 0; i + 1 < segments.size(); i++) {
        if (distance < segments[i].length) return segments[i].At(distance) + end * laps;
        distance -= segments[i].length;
    }
    // The first piece has no length and answers with its start, so a closed curve ends at its
    // first point.
    return _close ? segments.front().At(distance) + end * laps : end * (laps + 1);
}

Vector3 BezierCurveData::GetPointAtFraction(float fraction) {
    if (points.empty()) return Vector3(0);
    // From 1 on it is the last point of the list, without laps.
    return fraction < 1 ? GetPointAtDistance(fraction * length()) : points.back().position;
}

}  // namespace game::Bezier
