// BezierCurveData: a curve through points with handles, as an asset. It answers which point lies how far along it.
#pragma once

#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Enum.h"
#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "game/foundation/Namespace.h"

namespace game::Bezier {

// For whoever edits the point.
ENGINE_ENUM(BezierHandleStyle, int32_t, Connected, Broken, None)

struct BezierPointData {
    BezierHandleStyle handleStyle = BezierHandleStyle::Connected;
    Vector3 position{0};
    Vector3 handle1{0}, handle2{0};  // on the way in and on the way out, from the position; zero is no handle
    FIELDS(handleStyle, position, handle1, handle2)
};

class BezierCurveData final : public Asset {
public:
    std::vector<BezierPointData> points;
    int resolution = 30;  // straight pieces from point to point
    bool _close = false;  // back to the first point
    FIELDS(points, resolution, _close)

    bool dirty = true;  // set it after a change of the points

    float length();
    bool close() const { return _close; }
    void SetClose(bool value);

    // Beyond its length the curve goes on with a copy of itself, moved by its end point.
    Vector3 GetPointAtDistance(float distance);
    Vector3 GetPointAtFraction(float fraction);
    // As of the last question for its length.
    Vector3 GetEndPoint() const { return segments.empty() ? Vector3(0) : segments.back().endPoint; }

    std::string KindName() const override { return "BezierCurveData"; }

private:
    struct Segment {
        Vector3 startPoint, endPoint, direction;
        float length;
        Segment(const Vector3& from, const Vector3& to);
        Vector3 At(float distance) const;
    };

    void Rebuild();
    void BuildSegments(const BezierPointData& from, const BezierPointData& to);
    static Vector3 EvaluatePortion(const BezierPointData& from, const BezierPointData& to, float share);

    std::vector<Segment> segments;
    float _length = 0;
};

}  // namespace game::Bezier
