#pragma once

#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"
#include "source/Features/Characters/Portraits/WornGadgets.h"

namespace Quib {

// A character in the collection, with what the player can do for it now.
class CollectionItemViewModel : public CharacterTazoViewModel, public WornGadgets {
 public:
  PropertyBinding<bool> CanUnlock, CanRankUp, CanPromote, IsFavorite, IsStarsVisible, ShowBlockedToonIcon;
  PropertyBinding<std::string> CharacterName;
  PropertyBinding<std::string> PiecesDescription;  // or the value by which the collection is sorted
  PropertyBinding<Engine::Color> PiecesDescriptionColor;
  PropertyBinding<float> PiecesProgress;  // 1: the player has all pieces for the next step
  PropertyBinding<std::vector<std::string>> CanUpgradeNotification;
  PropertyBinding<bool> HasArchetype;
  PropertyBinding<std::string> RegionIcon, ArchetypeIcon;  // the tags that have these icons

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a CharacterDataInfo
  void OnHide() override;

 private:
  void Describe();
  void UpdateFavoriteFlag();
  std::string GetPiecesText() const;
  std::string GetDescription() const;

  bool showArchetypeOnTazo = false;
  std::string charScreenRankMax = "char_screen_rank_max";
  Engine::Color defaultPiecesDescriptionColor, highlightPiecesDescriptionColor{1, 0.92156863f, 0.015686275f, 1};
  DESCRIBED(CollectionItemViewModel)
};

}  // namespace Quib
