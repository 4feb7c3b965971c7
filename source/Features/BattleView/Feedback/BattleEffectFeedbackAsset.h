#pragma once

#include "engine/animation/Clip.h"
#include "engine/render/Texture.h"
#include "source/Battle/Skills/Enumerations.h"

namespace Quib {

// The presentation of an effect on a fighter. The events of its clip contain the commands: "vfx stars once", "mat 0.2
// persist", "idle frozen".
struct FeedbackAssetHolder {
  bool ApplyMaterialToEye = false;
  float FeedbackWaitDuration = 0;  // seconds that the battle waits for it
  bool ForcePlay = false;          // shown despite Priority and MaxVfxPerCharacter
  int32_t Priority = 0;            // only the highest among simultaneous effects shows
  Engine::Ref<Engine::Clip> TimelineClip;
  Engine::Color ColorChange;
  RECORD(FeedbackAssetHolder)
};
struct StatusVfxConfig {
  Battle::EStatusEffectType StatusEffectType = Battle::EStatusEffectType::None;
  FeedbackAssetHolder FeedbackAssets;
  RECORD(StatusVfxConfig)
};
struct EffectVfxConfig {
  NESTED_ENUM(FeedbackType, ChangeTurnMeterDown, ChangeTurnMeterUp, DamageFromDot, ConvertStatusEffect,
              DecreaseCooldown, HealEffect, RemoveStatusEffect, StealStatusEffect, HealFromHot, DamageImmunityEffect,
              ReviveEffect, SturdyEffect)
  FeedbackType EffectType = FeedbackType::ChangeTurnMeterDown;
  FeedbackAssetHolder FeedbackAssets;
  RECORD(EffectVfxConfig)
};

// The presentations of all effects.
class BattleEffectFeedbackAsset : public Engine::DataAsset {
 public:
  static constexpr const char* Path = "Assets/data/vadov/BattleEffectFeedbackConfigList.asset";
  int32_t MaxVfxPerCharacter = 0;  // at a time
  std::vector<StatusVfxConfig> StatusVfxList;
  std::vector<EffectVfxConfig> EffectVfxList;
  Engine::Ref<Engine::Texture> FrozenMaterialTexture, RetroFrozenMaterialTexture;
  DESCRIBED(BattleEffectFeedbackAsset)
};

}  // namespace Quib
