#pragma once

#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"
#include "source/Features/Characters/Portraits/WornGadgets.h"

namespace Quib {

// A character in the collection, with all that tells the player what he can do for him.
class CollectionItemViewModel : public CharacterTazoViewModel, public WornGadgets {
 public:
  PropertyBinding<bool> CanUnlock, CanRankUp, CanPromote, IsFavorite, IsStarsVisible, ShowBlockedToonIcon;
  PropertyBinding<std::string> CharacterName;
  PropertyBinding<std::string> PiecesDescription;  // or what the collection is ordered by
  PropertyBinding<Engine::Color> PiecesDescriptionColor;
  PropertyBinding<float> PiecesProgress;  // 1: he has all for the next step
  PropertyBinding<std::vector<std::string>> CanUpgradeNotification;
  PropertyBinding<bool> HasArchetype;
  PropertyBinding<std::string> RegionIcon, ArchetypeIcon;  // the tags whose icons they are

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
