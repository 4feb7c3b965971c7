#include "source/Features/Tower/EnduranceTowerAssets.h"

namespace Quib {

DESCRIBE(TowerButtonConfig, void, RectY, MinWidth, MinHeight, Unlocked, Locked, UnlockedGlow, LockedGlow);
DESCRIBE(TowerBackgroundConfig, void, MinWidth, MinHeight, Sprite);
DESCRIBE(EnduranceTowerAssets, Engine::DataAsset, SpriteAtlas, FloorNumberBanner, BackgroundBottom, BackgroundMiddle,
         BackgroundTop, TowerMiddleButton, TowerTopButton, CentralizationOffset);

}  // namespace Quib
