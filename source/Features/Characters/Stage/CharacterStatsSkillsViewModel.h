#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/CharacterSkillModel.h"

namespace Quib {

class CharacterDataInfo;
class CharacterStage;
class GICharacterAttributeData;

// A character's skills, each in its current version, then the stats from evolutions. The character is the one on the
// screen, or the one set by SetUpCharacter.
class CharacterStatsSkillsViewModel : public ViewModel {
 public:
  using Skills = std::vector<std::shared_ptr<CharacterSkillModel>>;
  PropertyBinding<RecyclerContext> SkillsList;

  // Includes the first version of skills that the character doesn't have yet, as locked.
  static Skills ListSkills(const GICharacterAttributeData& character);
  static Skills ListPersonalitySkills(const GICharacterAttributeData& character);  // those that need other characters

  void HandleCreation() override;
  void SetUpCharacter(std::shared_ptr<GICharacterAttributeData> character);  // until the view hides
  void OnShow() override;
  void OnHide() override;

 private:
  std::shared_ptr<GICharacterAttributeData> Character() const;  // null if there is none
  void LoadSkillsAndStats();

  Engine::Ref<CharacterStage> _stage;  // null: the character comes from SetUpCharacter
  std::shared_ptr<GICharacterAttributeData> _given;
  std::string _shownId;
  DESCRIBED(CharacterStatsSkillsViewModel)
};

}  // namespace Quib
