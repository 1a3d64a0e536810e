#include "game/ui/menu/missions/MissionRoad.h"

#include <array>
#include <cmath>

#include "game/app/services/ResourceService.h"
#include "game/config/MissionsAsset.h"
#include "game/ui/menu/missions/ChapterTemplate.h"
#include "game/ui/menu/missions/MissionElementTemplate.h"

namespace game {

namespace {

constexpr float Bend = 250;         // units from the middle
constexpr float UsualHeight = 162;  // of a mission
constexpr float SteepestBend = 3;   // beyond it the road would turn back
constexpr int Stretches = 6;        // of the road at a mission; half of them lead to its middle
constexpr Vector2 ShadowOffset{0, -12};
constexpr Color32 Shadow{31, 27, 58, 41}, Plain{255, 255, 255, 255};

}  // namespace

float MissionRoad::PlaceAt(float mission) {
    return Bend * std::sin(mission / ChapterTemplate::Missions * 2 * glm::pi<float>());
}

void MissionRoad::Draw(Canvas2D& canvas, const Rectangle&) {
    const auto* view = node->Parent() ? node->Parent()->Get<Rectangle>() : nullptr;
    if (!sprite || !view) return;
    const float reach = sprite->PixelSize().x;  // of a piece's slanted ends beyond its mission
    const float lowest = view->Area().min.y - node->LocalPosition().y - reach;
    const float highest = view->Area().max.y - node->LocalPosition().y + reach;
    for (const Node* chapter : node->Children()) {
        for (const Node* cell : chapter->Children()) {
            const auto* mission = cell->Get<MissionElementTemplate>();
            if (!mission) continue;
            const Vector2 at(chapter->LocalPosition() + cell->LocalPosition());
            const Rect own = cell->Get<Rectangle>()->Area(), area{own.min + at, own.max + at};
            if (area.max.y > lowest && area.min.y < highest) DrawPiece(canvas, mission->missionIndex, area);
        }
    }
}

void MissionRoad::DrawPiece(Canvas2D& canvas, int mission, const Rect& area) const {
    const Rect part = sprite->TexturePart();
    const float middle = (area.min.x + area.max.x) / 2, halfWidth = sprite->PixelSize().x / 2;
    // Pieces of all heights meet in one direction: a higher one bends near its ends.
    const float slope = std::min(area.Size().y / UsualHeight, SteepestBend);
    auto place = [&](float way) {  // from 0 below to 1 above
        const float share = ((2 * slope - 2) * way + 3 - 3 * slope) * way * way + slope * way;
        return Vector2(middle + PlaceAt(static_cast<float>(mission) + share - 0.5f), glm::mix(area.min.y, area.max.y, way));
    };
    auto across = [&](float way) {
        Vector2 along = place(way + 0.01f) - place(way - 0.01f);
        if (way == 0 || way == 1) {  // as its neighbour does, however high the two are
            const float end = static_cast<float>(mission) + way - 0.5f;
            along = {PlaceAt(end + 0.01f) - PlaceAt(end - 0.01f), 0.02f * UsualHeight};
        }
        along = glm::normalize(along);
        return Vector2(along.y, -along.x);
    };

    // Two corners for each end of a stretch, left and right. Each stretch has its own, for the picture begins anew.
    std::array<Vertex2D, 4 * Stretches> vertices;
    std::array<uint32_t, 6 * Stretches> triangles;
    for (uint32_t i = 0; i < Stretches; i++) {
        for (uint32_t end : {0u, 1u}) {
            const float way = static_cast<float>(i + end) / Stretches;
            for (uint32_t side : {0u, 1u}) {
                const Vector2 inside(side, end), corner = place(way) + across(way) * (side == 0 ? -halfWidth : halfWidth);
                vertices[4 * i + 2 * end + side] = {Vector3(corner, 0), glm::mix(part.min, part.max, inside), inside, Plain};
            }
        }
        constexpr uint32_t corners[] = {0, 1, 2, 1, 3, 2};
        for (size_t corner = 0; corner < std::size(corners); corner++) triangles[6 * i + corner] = 4 * i + corners[corner];
    }
    std::array<Vertex2D, 4 * Stretches> shadow = vertices;
    for (Vertex2D& vertex : shadow) {
        vertex.position += Vector3(ShadowOffset, 0);
        vertex.color = Shadow;
    }
    // It begins behind the first mission and ends behind the last one.
    const bool isFirst = mission == 0, isLast = mission + 1 == std::ssize(ResourceService::Get().GetMissions().Missions);
    const size_t half = triangles.size() / 2;
    const auto seen = std::span(triangles).subspan(isFirst ? half : 0, isFirst || isLast ? half : triangles.size());
    canvas.Add(sprite->texture, shadow, seen);
    canvas.Add(sprite->texture, vertices, seen);
}

}  // namespace game
