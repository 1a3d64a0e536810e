// Till: where the player pays: with coins or, through the publisher's store, with real money.
//
// What he has paid for he gets once, however late or often the store answers, and whatever is open by then.
#pragma once

#include <set>
#include <string>

#include "game/ui/panels/ScreenTools.h"

namespace game {

struct ShopItem;

class Till final : ScreenTools {
public:
    // Whether it can be had here at all.
    static bool Sells(const ShopItem& item);
    // Not while the store is still busy with it, nor when the player couldn't use it.
    static bool IsReadyFor(const ShopItem& item);
    // "700" coins, or "€4.99".
    static std::string PriceOf(const ShopItem& item);

    static void Buy(const ShopItem& item);
    // What lasts of all that he has bought with real money, on any device.
    static void Restore();

private:
    static void PayWithMoney(const ShopItem& item);

    static inline std::set<std::string> waiting;  // for an answer of the store, by shopID
};

}  // namespace game
