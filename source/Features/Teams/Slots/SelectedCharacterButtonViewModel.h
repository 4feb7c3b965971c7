#pragma once

#include <set>

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Characters/Figures/ShownCharacter.h"
#include "source/Features/Characters/Portraits/WornGadgets.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

// A slot of the team that is being chosen: its character, and the synergies that the character receives.
class SelectedCharacterButtonViewModel : public InitializableViewModel, public WornGadgets {
 public:
  PropertyBinding<bool> Enabled, IsLoading;  // Enabled: the figure is shown; IsLoading: it is being loaded
  PropertyBinding<bool> ShowPlusSign, ShowComingSoonText;  // for an empty slot; ShowComingSoonText in a ready-made team
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;
  PropertyBinding<std::string> CharacterName, TagIcon;  // the icon: a tag's name
  PropertyBinding<int32_t> PowerAmount;
  PropertyBinding<std::string> PiecesDescription;  // "3/10"
  // If the player doesn't have the character, its pieces are shown instead of its power.
  PropertyBinding<bool> ShowPower, ShowRatio;
  PropertyBinding<bool> CanRankUp;                 // the player can unlock the character now
  PropertyBinding<bool> IsFinalTeam, IsLegendary;  // marks in a ready-made team
  PropertyBinding<bool> IsPredefinedAttacker;      // the stage lends the character
  PropertyBinding<int32_t> SynergyNumber;          // synergies that the character receives
  PropertyBinding<bool> ShowSynergyIcon;           // their number has just changed, and isn't 0
  PropertyBinding<std::string> SynergyIconState;   // the trigger of its animation
  PropertyBinding<std::string> SynergyTags;        // the tags that cause the synergies, one in each line
  PropertyBinding<float> HealthBar;                // 0..1
  PropertyBinding<int32_t> RawHP;
  PropertyBinding<bool> HealthBarActive, IsAlive;

  void OnShow() override;
  void OnHide() override;
  void OnCharacterButtonPressed();
  void OnCharacterButtonHold();
  void OnSynergyIconPressed();
  void HideSynergyIcon();  // called by the icon's animation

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

  int32_t characterIndex = 0;               // the number of the slot
  Engine::Ref<Engine::SceneObject> _place;  // the place for the figure on the kit's podium
  ShownCharacter _figure;
  Strength _emplacedCharacter;  // the character whose figure is shown or being loaded; null: none
  std::string _tagsToShow;
  std::set<std::string> _shownTags;  // tags that were shown since the team last changed
  DESCRIBED(SelectedCharacterButtonViewModel)
};

}  // namespace Quib
