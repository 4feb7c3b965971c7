#pragma once

#include "protocol/gacha.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"
#include "source/Game/Catalogue/Models/GachaWedge.h"

namespace Quib {

// A button below a gacha wheel, which spins it a number of times.
struct MultiSpinButton {
  int16_t ButtonId = 0;
  int32_t AmountOfSpins = 0;
  std::string BannerTextKey;  // "": it has no banner
  int32_t ButtonColorId = 0;
  std::string RecipeId;            // what a spin costs
  std::string RecipeOverridePath;  // a picture that replaces that of the price; "": none
  bool IsAdButton = false;         // paid for by watching a video

  MultiSpinButton() = default;
  MultiSpinButton(int16_t buttonId, int32_t amountOfSpins, std::string recipeId)
      : ButtonId(buttonId), AmountOfSpins(amountOfSpins), RecipeId(std::move(recipeId)) {}
  explicit MultiSpinButton(const Client::TMultiSpinButton& record);
};

// A wheel of prizes.
class GIGacha : public CatalogueItem<Client::TGacha, GameItemType::Gacha> {
 public:
  const std::string& RegionId() const { return Data().RegionId; }
  const std::string& HashReference() const { return Data().HashReference; }  // of its rewards
  std::vector<GachaWedge> GachaWedges() const;                               // in their order around the wheel
  std::vector<MultiSpinButton> ButtonConfigs() const;                        // empty: one button, for one spin
  bool IsTutorialGacha() const { return Name().find("tutorial") != std::string::npos; }
};

}  // namespace Quib
