#pragma once

#include <cstdint>

namespace Quib {

// Names and layers that the parts of the battle's stage share.
struct VadovViewConstants {
  static int32_t AttackerSceneLayer(), DefenderSceneLayer();
  static int32_t ParticleAttackerSceneLayer(), ParticleDefenderSceneLayer();
  static int32_t UISceneLayer();

  // Names of scene objects, beside those of EHelper and EStage.
  static constexpr const char* CurrentCameraIdentifier = "camera";
  static constexpr const char* SelectedAttackerIdentifier = "currentattacker";
  static constexpr const char* SelectedDefenderIdentifier = "currentdefender";

  static constexpr const char* AnimStateKoed = "defeated";
  static constexpr const char* AnimStateIdle = "idle";
  static constexpr const char* AnimStateDodge = "dodge";
  static constexpr const char* AnimStateVictory = "victory";
  static constexpr const char* AnimStateStun = "stunned";
  static constexpr const char* AnimStateFrozen = "frozen";
  static constexpr const char* BossBuffVfxId = "BOSS_BUFF_01";

  struct Shaders {
    static constexpr const char* BODY_SHADER_NAME = "Fablorn/Characters/Body";
    static constexpr const char* BODY_ALPHA_CUT_SHADER_NAME = "Fablorn/Characters/Body Alpha Cut";
    static constexpr const char* EYES_SHADER_NAME = "Fablorn/Characters/Eyes";
    static constexpr const char* EYES_ALPHA_CUT_SHADER_NAME = "Fablorn/Characters/Eyes Alpha Cut";
    static constexpr const char* ICE_BODY_SHADER_NAME = "Fablorn/Characters/IceBody";
    static constexpr const char* ICE_EYES_SHADER_NAME = "Fablorn/Characters/Ice Eyes";
    static constexpr const char* RETRO_ICE_BODY_SHADER_NAME = "Fablorn/Characters/RetroIceBody";
    static constexpr const char* RETRO_ICE_OUTLINE_SHADER_NAME = "Fablorn/Characters/RetroIceOutline";
    static constexpr const char* RETRO_OUTLINE_SHADER_NAME = "Fablorn/Characters/RetroOutline";
  };
  struct AnimationTriggers {
    static constexpr const char* FADE_IN_NAME = "fadeIn";
    static constexpr const char* FADE_OUT_NAME = "fadeOut";
  };
};

}  // namespace Quib
