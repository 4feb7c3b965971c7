#pragma once

#include "source/Features/BattleView/OrderedNameMap.h"
#include "source/Features/BattleView/Stage/BaseSceneObject.h"

namespace Quib {

class FollowerComponent;

// The places of the stage, by their names in clips. A fighter's own place in the row is None.
ENUM(EHelper, None = -1, Camera1 = 0, Camera2, StageProp1, StageProp2, Attacker, AttackerCamera, AttackerProp,
     CharacterVfx, Defender, DefenderCamera, DefenderProp, DefenderVfx, Attacker1, Attacker2, Attacker3, Defender1,
     Defender2, Defender3, Hidden, MirrorCamera, StageCamera, CharacterProp, StageProp3, StageProp4, StageProp5,
     Camera1Prop, Camera2Prop, DefenderFront, DefenderBack, AtkRef, DefRef, Custom, AtkRef2, DefRef2, Camera3,
     DefenderSetup, DefenderFrontSetup, DefenderBackSetup, DefRefSetup, DefRef2Setup, Def_Area_Stage, Def_Area,
     Atk_Area_Stage, Atk_Area, AttackerVfx, AttackerVfx1, AttackerVfx2, AttackerVfx3, AttackerFront, AttackerBack,
     DefenderVfx1, DefenderVfx2, DefenderVfx3)

// A place on the stage. Its followers stand at its position, and on its side of the stage.
class HelperComponent : public BaseSceneComponent {
 public:
  EHelper Type() const { return _type; }
  void SetType(EHelper type) { _type = type; }
  const std::vector<Engine::Ref<FollowerComponent>>& Followers() const { return _followers; }  // the latest last

  // The object that the followers copy: this one, unless another one is set.
  Engine::SceneObject& GetReferenceTransform() const;
  void SetReferenceTransform(Engine::Ref<Engine::SceneObject> place);
  void StoreTransformAsDefault() { StoreTransformAsDefault(Owner()); }
  void StoreTransformAsDefault(const Engine::SceneObject& place);  // its local position, rotation and scale
  virtual void ResetToDefaultTransform();
  // Called only by the follower.
  virtual void BindObject(FollowerComponent& follower);
  virtual void UnbindObject(FollowerComponent& follower);

  void HandleSceneStart() override;
  void HandleDestruction() override;

 private:
  void UpdateFollowersLayer(int32_t layer);

  EHelper _type = EHelper::Custom;
  struct LocalPlace {
    Engine::Vector3 Position, Scale;
    Engine::Quaternion Rotation;
  };
  Engine::Ref<Engine::SceneObject> _referenceObject, _defaultReference;
  std::optional<LocalPlace> _default;  // empty until StoreTransformAsDefault
  std::vector<Engine::Ref<FollowerComponent>> _followers;
  DESCRIBED(HelperComponent)
};

// A place on a fighter's body.
class SubHelperComponent : public HelperComponent {
  DESCRIBED(SubHelperComponent)
};
ENUM(ESubHelper, Prop, Vfx, Vfx1, Vfx2, Vfx3, Camera, Custom)

// The places on a fighter's body, by the names of ESubHelper.
class SubHelperContainerComponent : public BaseSceneComponent {
 public:
  const OrderedNameMap<Engine::Ref<HelperComponent>>& SubHelpers() const { return _subHelpers; }
  void HandleSceneStart() override;

 private:
  void AddPlace(ESubHelper place, const std::string& node, EHelper type, const std::string& otherNode = "");

  OrderedNameMap<Engine::Ref<HelperComponent>> _subHelpers;
  DESCRIBED(SubHelperContainerComponent)
};

}  // namespace Quib
