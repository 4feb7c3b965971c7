#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/CharacterSkillModel.h"

namespace Quib {

class CharacterDataInfo;
class CharacterStage;
class GICharacterAttributeData;

// What a character can: each of his skills in the version that he has, then the stats that evolutions bring him. He is
// the one on the screen, or whoever it is given.
class CharacterStatsSkillsViewModel : public ViewModel {
 public:
  using Skills = std::vector<std::shared_ptr<CharacterSkillModel>>;
  PropertyBinding<RecyclerContext> SkillsList;

  // What he doesn't have yet is there, too, but locked: the first version of each skill.
  static Skills ListSkills(const GICharacterAttributeData& character);
  static Skills ListPersonalitySkills(const GICharacterAttributeData& character);  // what binds him to others

  void HandleCreation() override;
  void SetUpCharacter(std::shared_ptr<GICharacterAttributeData> character);  // until it is hidden
  void OnShow() override;
  void OnHide() override;

 private:
  std::shared_ptr<GICharacterAttributeData> Character() const;  // null: nobody
  void LoadSkillsAndStats();

  Engine::Ref<CharacterStage> _stage;  // none: it is given someone
  std::shared_ptr<GICharacterAttributeData> _given;
  std::string _shownId;
  DESCRIBED(CharacterStatsSkillsViewModel)
};

}  // namespace Quib
