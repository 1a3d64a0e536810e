// The component types of the shop, the offers and the age gate.
#pragma once

namespace game {

void RegisterShopTypes();

}  // namespace game
