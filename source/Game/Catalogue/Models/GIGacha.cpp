#include "source/Game/Catalogue/Models/GIGacha.h"

#include "protocol/assets.h"
#include "source/Common/Util/TextIn.h"

namespace Quib {

MultiSpinButton::MultiSpinButton(const Client::TMultiSpinButton& record)
    : ButtonId(record.ButtonIndex),
      AmountOfSpins(record.AmountOfSpins),
      BannerTextKey(TextIn(record.RibbonText, "RIBBON_TEXT")),
      ButtonColorId(record.ButtonPromoColor),
      RecipeId(record.Recipe),
      RecipeOverridePath(TextIn(record.IngredientAssetOverride, Client::TEAssetType::ICON)),
      IsAdButton(record.IsAdButton) {}

GachaWedge::GachaWedge(const Client::TGachaWedge& record)
    : AssetsMap(record.AssetsMap),
      Type(record.Type == Client::TEGachaWedgeType::JACKPOT_WEDGE ? EGachaWedgeType::Jackpot
                                                                  : EGachaWedgeType::Common) {}

std::vector<GachaWedge> GIGacha::GachaWedges() const { return {Data().GachaWedges.begin(), Data().GachaWedges.end()}; }
std::vector<MultiSpinButton> GIGacha::ButtonConfigs() const { return {Data().Buttons.begin(), Data().Buttons.end()}; }

}  // namespace Quib
