#pragma once

#include "source/Features/BattleView/Stage/BaseSceneObject.h"

namespace Quib {

namespace Battle {
class VadovCharacter;
class VadovModel;
}  // namespace Battle
class LineObjectSpawner;
class PresetObjectSpawner;
class QuibVadovView;
class VadovMaestro;
struct ISceneObjectSpawner;
struct IStageInfo;
struct VadovMaestroInitializationFinishedMessage;

// The root of the battle's scene: loads the places and fighters onto the stage, then starts the battle.
class MaestroSceneObject : public BaseSceneObject {
 public:
  static Engine::Ref<MaestroSceneObject> Instance() { return _instance; }  // none: the battle has no stage

  Engine::Ref<Battle::VadovCharacter> Boss;  // none: the battle has no boss
  std::shared_ptr<IStageInfo> Stage;
  float SelectedTargetFadeTime = 0.2f;      // seconds between the player's choice and the marks on the targets
  float PingTargetDelayBeforeVadov = 0.1f;  // seconds between the marks and the skill

  bool IsBossBattle() const;
  ISceneObjectSpawner& AttackerSpawner() const;
  ISceneObjectSpawner& DefenderSpawner() const;
  // The parent of fighters, effects and props.
  Engine::SceneObject& DefaultParentTransform() const { return *_defaultParentTransform; }
  Engine::SceneObject& HelpersParent() const { return *_helpersParent; }

  // Sets up the stage without a director, so that no battle begins.
  void Initialize(Battle::VadovModel& vadovModel, QuibVadovView& vadovView);

  void HandleCreation() override;

 private:
  void HandleInitialized(const VadovMaestroInitializationFinishedMessage& message);
  void Begin(QuibVadovView& vadovView, Battle::VadovModel& vadovModel, const Engine::Ref<VadovMaestro>& vadovMaestro);
  Engine::Routine StartUp(Engine::Ref<QuibVadovView> view, Battle::VadovModel* model,
                          Engine::Ref<VadovMaestro> vadovMaestro);
  void RegisterPlaces(QuibVadovView& view) const;
  Engine::Routine BringFighters(Engine::Ref<QuibVadovView> view, Battle::VadovModel* model);
  Engine::Routine BringFighter(Engine::Ref<QuibVadovView> view, Engine::Ref<Battle::VadovCharacter> character,
                               int32_t teamOrder);

  static inline Engine::Ref<MaestroSceneObject> _instance;
  bool _initialized = false;
  bool _isForcedBossBattle = false;
  // For the authors' tools.
  int32_t _forcedBossIndex = -1;
  std::string _forcedBossId;

  Engine::Ref<Engine::SceneObject> _helpersParent, _defaultParentTransform;
  Engine::Ref<LineObjectSpawner> _attackerHelperSpawner, _defenderHelperSpawner;
  Engine::Ref<PresetObjectSpawner> _bossAttackerHelperSpawner, _bossDefenderHelperSpawner;
  DESCRIBED(MaestroSceneObject)
};

}  // namespace Quib
