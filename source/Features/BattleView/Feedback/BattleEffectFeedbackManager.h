#pragma once

#include <map>
#include <set>

#include "source/Features/BattleView/Effects/MaterialSwapManager.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackAsset.h"
#include "source/Features/BattleView/Feedback/BuffVfxManager.h"
#include "source/Features/BattleView/Feedback/IdleAnimationFeedbackPlayer.h"

namespace Quib {

struct EnterVadovCameraMessage;
struct ExitVadovCameraMessage;

// Shows effects on fighters by their authored timelines. Each effect defines for how long the view is busy.
class BattleEffectFeedbackManager : public StagePart {
 public:
  BuffVfxManager SpecialBuffs, BossBuffs;

  explicit BattleEffectFeedbackManager(QuibVadovView& view);

  void ReadTimelines(const BattleEffectFeedbackAsset& feedback);  // the constructor loads those of the battle

  // Takes the name of an EStatusEffectType or a FeedbackType. The effect shows with the next DispatchFeedbackClips.
  void PlayEffectFeedback(const std::string& effectType, const Engine::Ref<ISceneObject>& sceneTarget,
                          int32_t changeCount);
  void DispatchFeedbackClips();
  void SwapIdleAnimation(const Battle::IdleSwapVadovFlowEvent& swap);  // the pose in which a fighter stands

  void ChangeShaderMaterials(const ISceneObject& sceneObject, const std::string& effect);  // over the lasting effects
  void ResetShaderMaterials(const ISceneObject& sceneObject);  // back to the lasting effects

  void RemovePersistentBuffFeedback(const ISceneObject& sceneObject);  // every lasting effect on the fighter

 private:
  struct Feedback {
    std::string EffectType;
    Engine::Ref<ISceneObject> Target;
    int32_t ChangeCount;  // more sources of a lasting effect, or fewer; 0: it shows once
    FeedbackAssetHolder How;
    bool IsSeen = true;  // false: other effects have priority, and a lasting one is only counted
  };

  Engine::Routine LoadTimelines();
  void ChooseVisibleVfx(std::vector<Feedback>& feedbacks) const;
  Engine::Routine PlayTimeline(Feedback feedback);
  void RunCommand(const std::vector<std::string>& command, const Feedback& feedback);
  void PlayVfx(const std::string& vfxId, const std::string& modifier, const Feedback& feedback);
  void PlayMaterial(const std::string& modifier, float transition, float hold, const Feedback& feedback);

  MaterialSwapManager& LooksOf(const ISceneObject& fighter);
  void HideLooks(const EnterVadovCameraMessage& closeUp);  // close-ups show the fighters with their default shaders
  void ReturnLooks(const ExitVadovCameraMessage&);

  int32_t _maxVfxPerCharacter = 0;
  std::unordered_map<std::string, FeedbackAssetHolder> _timelines;  // by the names of the effects; empty until loaded
  std::vector<Feedback> _feedbacks;                                 // since the last dispatch
  std::map<std::pair<std::string, std::string>, BuffVfxManager> _lastingVfx;   // by the names of the effect and its vfx
  std::unordered_map<std::string, Engine::Owned<MaterialSwapManager>> _looks;  // by the fighters' ids
  std::set<std::string> _hiddenLooks;
  IdleAnimationFeedbackPlayer _poses;
};

}  // namespace Quib
