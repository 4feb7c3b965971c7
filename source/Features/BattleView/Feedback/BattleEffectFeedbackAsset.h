#pragma once

#include "engine/animation/Clip.h"
#include "engine/render/Texture.h"
#include "source/Battle/Skills/Enumerations.h"

namespace Quib {

// How an effect shows on a fighter: the events of a clip say it. "vfx stars once", "mat 0.2 persist", "idle frozen".
struct FeedbackAssetHolder {
  bool ApplyMaterialToEye = false;
  float FeedbackWaitDuration = 0;  // seconds that the battle waits for it
  bool ForcePlay = false;          // however many play on him
  int32_t Priority = 0;            // lower ones don't show beside it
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

// All of them.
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
