#pragma once

#include <set>

#include "source/Common/Animation/AnimationBuffer.h"
#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/Loading/CharacterObjectFactory.h"
#include "source/Features/BattleView/Loading/VfxLoader.h"
#include "source/Features/BattleView/OrderedNameMap.h"

namespace Quib {

namespace Battle {
class VadovCharacter;
}
class CharacterImplAsset;
class VadovSkillDataProvider;
struct CharacterImpl;
struct PropData;
struct SpecialBuffVFXDependency;

// Loads what a battle needs onto the stage. Whatever can't be loaded is left out or replaced; the routines always end.
class VadovViewLoader : public StagePart {
 public:
  using StagePart::StagePart;
  ~VadovViewLoader() override;

  // Ends when the character stands in its place and all its skills are loaded.
  Engine::Routine AddCharacter(Engine::Ref<Battle::VadovCharacter> character, int32_t teamOrder);
  Engine::Routine AddStatusVfx();  // the effects of all statuses
  Engine::Routine LoadBossMusic();
  void SetRegion(const std::string& regionId);  // the background; the view is busy until it is loaded

 private:
  using Clips = IAnimationBuffer::Clips;
  using Model = Engine::Ref<Engine::SceneObject>;

  Engine::Routine BuildModel(Engine::Ref<Battle::VadovCharacter> character, Model* model);
  void Enter(const Battle::VadovCharacter& character, int32_t teamOrder, Engine::SceneObject& model,
             const CharacterImpl& impl);

  Engine::Routine AddSkill(std::string fighterId, Engine::Ref<CharacterImplAsset> fighter, std::string skillId);
  Engine::Routine AddProp(Engine::Ref<CharacterImplAsset> fighter, std::string propId, PropData* prop);
  Engine::Routine AddSpecialBuffs(std::vector<std::string> skillIds);
  std::vector<SpecialBuffVFXDependency> SpecialBuffsOf(const std::vector<std::string>& skillIds);
  Engine::Routine LoadClipDependencies(Clips clips);  // the effects, moods and camera shakes that clips use
  Engine::Routine AddVfx(std::string vfxId, std::string assetPath);
  Engine::Routine AddIcon(std::string iconName, std::string assetPath);
  Engine::Routine AddAmbiance(std::string ambiance);

  Engine::Routine ShowBackground(std::string sceneName);

  CharacterObjectFactory _factory;
  VfxLoader _vfxLoader;
  std::vector<CharacterObjectFactory::Handle> _figures;
  std::set<std::string, IgnoreCase> _requestedAssets;  // effects, icons and moods: each is loaded only once
  // A member, because it holds a list for this battle. Null: there is none.
  std::shared_ptr<VadovSkillDataProvider> _skillData;
  std::optional<std::string> _regionId;
  std::vector<std::string> _backgrounds;  // names of the scenes to unload after the battle
};

}  // namespace Quib
