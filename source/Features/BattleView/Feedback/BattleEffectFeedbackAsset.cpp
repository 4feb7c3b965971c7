#include "source/Features/BattleView/Feedback/BattleEffectFeedbackAsset.h"

namespace Quib {

DESCRIBE(FeedbackAssetHolder, void, ApplyMaterialToEye, FeedbackWaitDuration, ForcePlay, Priority, TimelineClip,
         ColorChange);
DESCRIBE(StatusVfxConfig, void, StatusEffectType, FeedbackAssets);
DESCRIBE(EffectVfxConfig, void, EffectType, FeedbackAssets);
DESCRIBE(BattleEffectFeedbackAsset, Engine::DataAsset, MaxVfxPerCharacter, StatusVfxList, EffectVfxList,
         FrozenMaterialTexture, RetroFrozenMaterialTexture);

}  // namespace Quib
