#pragma once

#include <set>

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Characters/Figures/ShownCharacter.h"
#include "source/Features/Characters/Portraits/WornGadgets.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

// A place in the team that is being chosen: who stands there, and what the others do for him.
class SelectedCharacterButtonViewModel : public InitializableViewModel, public WornGadgets {
 public:
  PropertyBinding<bool> Enabled, IsLoading;                // the figure stands there, or is on its way
  PropertyBinding<bool> ShowPlusSign, ShowComingSoonText;  // nobody stands there; in a ready-made team
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;
  PropertyBinding<std::string> CharacterName, TagIcon;  // the icon: a tag's name
  PropertyBinding<int32_t> PowerAmount;
  PropertyBinding<std::string> PiecesDescription;  // "3/10"
  PropertyBinding<bool> ShowPower, ShowRatio;      // whom the player lacks shows his pieces in place of his power
  PropertyBinding<bool> CanRankUp;                 // all pieces are there
  PropertyBinding<bool> IsFinalTeam, IsLegendary;  // marks in a ready-made team
  PropertyBinding<bool> IsPredefinedAttacker;      // the stage has brought him along
  PropertyBinding<int32_t> SynergyNumber;          // that he receives
  PropertyBinding<bool> ShowSynergyIcon;           // there is a new one
  PropertyBinding<std::string> SynergyIconState;   // the trigger of its animation
  PropertyBinding<std::string> SynergyTags;        // by which they came, a line each
  PropertyBinding<float> HealthBar;                // 0..1
  PropertyBinding<int32_t> RawHP;
  PropertyBinding<bool> HealthBarActive, IsAlive;

  void OnShow() override;
  void OnHide() override;
  void OnCharacterButtonPressed();
  void OnCharacterButtonHold();
  void OnSynergyIconPressed();
  void HideSynergyIcon();  // by its animation

 private:
  using Strength = std::shared_ptr<GICharacterAttributeData>;
  using TagsByTarget = TeamSelectionFacade::TagsByTarget;

  template <class F>
  void ForEachListener(F change);
  void UpdateSlotState();
  void UpdateEmptyMarks();
  void LoadCharacter(const Strength& character);
  void HandleFigure(const ShownCharacter::Handle& figure);
  void UnloadEmplacedCharacter();
  void UpdateTagIcon();
  void UpdateSynergyValue();
  void ShowSynergiesTags(const TagsByTarget& tagsByTarget, bool calledByEnemyTazo);
  void ShowPendingTags();
  void UpdatePersistentHp();
  bool ShowIfPredefined() const;

  int32_t characterIndex = 0;               // of the place
  Engine::Ref<Engine::SceneObject> _place;  // on which he stands, as the kit's podium has it
  ShownCharacter _figure;
  Strength _emplacedCharacter;  // who stands there or is on his way; null: nobody
  std::string _tagsToShow;
  std::set<std::string> _shownTags;  // since the team has changed
  DESCRIBED(SelectedCharacterButtonViewModel)
};

}  // namespace Quib
