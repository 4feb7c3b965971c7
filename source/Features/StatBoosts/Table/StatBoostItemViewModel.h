#pragma once

#include "engine/assets/DataAsset.h"
#include "source/Features/StatBoosts/Table/StatBoostPart.h"

namespace Quib {

// The colours of boosts, by the names of their pictures.
class BoostHighlightColor : public Engine::DataAsset {
 public:
  struct HighlightColor {
    std::string IconName;  // a part of the picture's name
    Engine::Color ColorHighlight;
    RECORD(HighlightColor)
  };

  Engine::Color GetHighlightColor(const std::string& spriteName) const;  // the first colour whose IconName fits

 private:
  Engine::Color _fallbackColor{0.5f, 0.5f, 0.5f, 1};
  std::vector<HighlightColor> _highlightColors;
  DESCRIBED(BoostHighlightColor)
};

// A cell of the table: the boost of one stat for one group.
class StatBoostItemViewModel : public StatBoostPart {
 public:
  PropertyBinding<int32_t> Level;
  PropertyBinding<bool> HasSufficientResources;  // the player can pay the next level
  PropertyBinding<bool> HasBoost;
  PropertyBinding<std::string> Icon, SlotIcon;  // Icon: of the level; SlotIcon: of the stat; both are tags
  PropertyBinding<std::string> Progress, BoostValue;
  PropertyBinding<Engine::Color> ColorHighlight;

  void OnBoostItemClicked();

 protected:
  void Draw() override;

 private:
  std::string GetBoostValue() const;

  Engine::Ref<BoostHighlightColor> _highlightColors;
  DESCRIBED(StatBoostItemViewModel)
};

}  // namespace Quib
