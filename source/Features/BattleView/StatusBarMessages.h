#pragma once

#include <memory>
#include <string>

#include <optional>
#include <vector>
#include "engine/core/Object.h"
#include "source/Battle/Skills/Enumerations.h"

// Messages about the fighters for the battle's screens. A scene object identifies its fighter; a message about a
// fighter without a status bar is ignored. Counts of buffs are changes: positive for more, negative for fewer.
namespace Quib {

struct TurnOrderTazoContext;

namespace Battle {
struct ISkill;
class VadovCharacter;
class VadovPassiveSkill;
enum class ECharacterArchetype : int32_t;
enum class ScoreType : int32_t;
}  // namespace Battle
struct BattleAchievementFeedbackContext;
struct ISceneObject;

// The first message about a fighter: creates its status bar and its button.
struct AddStatusBarMessage {
  std::string CharacterId;
  Battle::EVadovTeam Team = Battle::EVadovTeam::Undefined;
  Engine::Ref<ISceneObject> SceneObject;
  std::string TutorialMarkerPrefix;  // "attacker_ann"
  Engine::Ref<Battle::VadovCharacter> VadovCharacter;
};
struct ShowStatusBarMessage {
  Engine::Ref<ISceneObject> SceneObject;
  bool Visibility = false;
};
struct ActivateStatusBarMessage {  // the fighter is revived
  Engine::Ref<ISceneObject> SceneObject;
  int32_t CurrentHealth = 0, MaxHealth = 0;
};
struct RemoveStatusBarMessage {  // the fighter is knocked out, or the battle is over
  Engine::Ref<ISceneObject> SceneObject;
};

struct HealthStatusBarMessage {
  bool AnimateTransition = false;
  int32_t Current = 0, Max = 0;
  Engine::Ref<ISceneObject> SceneObject;
};

// The action timer in percent. Without a duration it changes at once.
struct ActionTimerStatusBarMessage {
  float Duration = 0;
  Engine::Ref<ISceneObject> SceneObject;
  float FromValue = 0, ToValue = 0;
};
struct ActionTimerRefreshStatusBarMessage {  // starts from the value that the bar shows now
  float Duration = 0;
  Engine::Ref<ISceneObject> SceneObject;
  float ToValue = 0;
};
struct ActionTimerPingMessage {  // the fighter's turn begins
  Engine::Ref<ISceneObject> SceneObject;
};

struct StatusEffectStatusBarMessage {
  Battle::EBuffPolarity BuffPolarity = Battle::EBuffPolarity::None;
  int32_t ChangeCount = 0;
  Engine::Ref<ISceneObject> SceneObject;
  Battle::EStatusEffectType StatusEffectType = Battle::EStatusEffectType::None;
};
struct PingStatusEffectStatusBarMessage {  // shows which effect prevents the choice of a target
  Engine::Ref<ISceneObject> SceneObject;
  Battle::EStatusEffectType StatusEffectType = Battle::EStatusEffectType::None;
};
struct PersonalityStatusBarMessage {  // a friendship, rivalry or nemesis has begun or ended
  Battle::EBuffPolarity BuffPolarity = Battle::EBuffPolarity::None;
  const Battle::ISkill* RelatedSkill = nullptr;
  Engine::Ref<ISceneObject> SceneObject;
  bool ToggleValue = false;
};
struct AssistBuffStatusBarMessage {
  Engine::Ref<ISceneObject> SceneObject;
  bool Assisting = false;
};
struct BossBuffStatusBarMessage {
  std::string BossBuffSkillId, BossBuffSkillVersion;
  Engine::Ref<ISceneObject> SceneObject;
  int32_t Count = 0;
};
struct SpecialBuffStatusBarMessage {
  std::string SpecialBuffSkillId, SpecialBuffSkillVersion;
  // For the row above the bar and the one beside it. Empty: no icon there.
  std::string BuffStackIcon, BuffStackSideIcon;
  Engine::Ref<ISceneObject> SceneObject;
  int32_t Count = 0;
};

// The avatars and the order of turns, shown while the battle waits for the player.
struct ShowAvatarMessage {};
struct HideAvatarMessage {};
struct UIAvatarInfo {
  std::string UniqueId, CharacterId;
  Battle::ECharacterArchetype Archetype = {};
  int32_t Level = 0, Quality = 0, Evolution = 0, ActivePromotion = 0, CurrentHealth = 0, MaxHealth = 0;
  float ActionTimer = 0;  // 0 to 100
  std::vector<Battle::VadovPassiveSkill*> PassiveSkills;

  static UIAvatarInfo Of(const Battle::VadovCharacter& character, float actionTimer);
};
struct UpdateAvatarMessage {  // only the two derived messages are sent
  UIAvatarInfo Info;
};
struct AttackerAvatarUpdateMessage : UpdateAvatarMessage {};  // of the fighter whose turn it is
struct DefenderAvatarUpdateMessage : UpdateAvatarMessage {};  // of the selected target

struct ScoreFeedbackMessage {
  Battle::ScoreType Type = {};
  int32_t ScoreAmount = 0;
  std::string LocKey;
};
struct BattleAchievementFeedbackMessage {
  std::shared_ptr<const Quib::BattleAchievementFeedbackContext> BattleAchievementFeedbackContext;
};
// The order of the next turns.
struct TurnOrderUpdateMessage {
  int32_t TurnCount = 0, HighlightIndex = 0;
  bool HighlightIsRemovedTazo = false;
  std::vector<TurnOrderTazoContext> TazoContexts;
  std::optional<std::vector<int32_t>> TurnScorePrediction;
};
struct TurnOrderStatusEffectsMessage {
  std::vector<TurnOrderTazoContext> TazoContexts;
};

}  // namespace Quib
