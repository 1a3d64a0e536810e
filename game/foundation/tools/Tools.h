// Small helpers for everybody.
#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/routine/Routine.h"
#include "game/foundation/tools/AimTools.h"
#include "game/foundation/tools/RandomTools.h"
#include "game/foundation/tools/SceneTools.h"
#include "game/foundation/tools/TextTools.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/foundation/tools/UiTools.h"
#include "game/foundation/tools/ViewTools.h"

namespace game {

class Tools : public TimeTools,
              public SceneTools,
              public UiTools,
              public RandomTools,
              public TextTools,
              public ViewTools,
              public AimTools {
public:
    static constexpr Vector3 ZeroVector3{0, 0, 0}, OneVector3{1, 1, 1};
    static constexpr Vector3 UpVector3{0, 1, 0}, DownVector3{0, -1, 0}, ForwardVector3{0, 0, 1}, BackVector3{0, 0, -1};
    static constexpr Vector3 RightVector3{1, 0, 0}, LeftVector3{-1, 0, 0};
    static constexpr Vector2 ZeroVector2{0, 0}, OneVector2{1, 1};
    static constexpr Vector2 UpVector2{0, 1}, DownVector2{0, -1}, RightVector2{1, 0}, LeftVector2{-1, 0};

    static constexpr int flagSet(int value, int mask) { return value | mask; }
    static constexpr int flagClear(int value, int mask) { return value & ~mask; }
    static constexpr bool flagContains(int value, int mask) { return (value & mask) != 0; }     // any of them
    static constexpr bool flagCheck(int value, int mask) { return (value & mask) == mask; }     // all; so always for 0
    static constexpr int intToFlag(int index) { return static_cast<int>(1u << (index & 31)); }  // 1 for 0, 2 for 1, 4 for 2
    // 0 and -1, 1 and -2 and so on stand for each other.
    static constexpr int IndexToNegativeInt(int index) { return ~index; }

    // Where the program keeps its files.
    static const std::string& getPersistentDataPath();
    // Whether the internet can be reached. Asks the page that the preference "InternetCheckUrl" names, for at most 5 seconds;
    // without one nobody is asked, and the answer is false.
    static Routine CheckInternetConnection(std::function<void(bool)> callback);
    // A red octagon on the ground, for so many seconds.
    static void debugDrawCircle(const Vector3& center, float radius, float duration);

    template <class T>
    static void RemoveElementFromArrayIndex(int index, std::vector<T>& array) {
        array.erase(array.begin() + index);
    }
};

}  // namespace game
