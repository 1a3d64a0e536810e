#include "game/gallery/Types.h"

#include "engine/scene/ComponentType.h"
#include "game/gallery/GalleryBelt.h"
#include "game/gallery/GalleryCamera.h"
#include "game/gallery/GalleryCoins.h"
#include "game/gallery/GalleryRunner.h"
#include "game/gallery/GalleryScreen.h"
#include "game/gallery/GallerySky.h"

namespace game {

void RegisterGalleryTypes() {
    // Whatever looks at the runner does so after he has moved.
    ComponentType::Register<GalleryRunner>("GalleryRunner").Order(-10);
    ComponentType::Register<GalleryBelt>("GalleryBelt");
    ComponentType::Register<GalleryCamera>("GalleryCamera");
    ComponentType::Register<GalleryCoins>("GalleryCoins");
    ComponentType::Register<GalleryScreen>("GalleryScreen");
    // After the camera has found its place.
    ComponentType::Register<GallerySky>("GallerySky").Order(1100);
}

}  // namespace game
