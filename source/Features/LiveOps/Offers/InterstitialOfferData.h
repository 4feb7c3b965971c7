#pragma once

#include "source/Common/Bindings/BgColorSet.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Game/Catalogue/Models/Merchandising.h"

namespace Quib {

class GIModel;
struct InAppMessageData;

// What the popup of an offer shows and does, whether the offer comes from an event or from a message of the publisher.
struct InterstitialOfferData {
  std::string Id, Name;  // for analytics
  std::string HomeIconId;
  std::string Title, Description, BadgeDescription;  // in the player's language; "": there is none
  bool HasBadge = false;
  InterstitialOfferVisualType VisualType = InterstitialOfferVisualType::Legacy;
  std::string IconPath, IconUrl;  // at most one of IconPath, IconUrl and IconItem is set
  std::shared_ptr<GIModel> IconItem;
  std::string BackgroundUrl;  // "": the colours
  std::optional<BgColorSet> BackgroundColors;
  std::string AssetsPath;  // the path of the art for the newer looks

  std::shared_ptr<GIBaseProduct> Product;
  std::shared_ptr<Quib::StoreProduct> StoreProduct;  // null: no store has it
  int64_t EndDate = -1;                              // server time in milliseconds; -1: the offer has no end
  int64_t WarningColorDuration = 0;  // seconds before the end; 0: the countdown never changes its colour
  Engine::Color TimerStandardColor, TimerWarningColor;

  Engine::Callback<int64_t()> RemainingPurchases;  // -1 for no limit
  Engine::Callback<bool(StoreFacade::Ended)> Buy;  // false: no purchase has begun
  Engine::Callback<void()> Seen;

  bool IsSoldOut() const { return RemainingPurchases() == 0; }
};

struct InterstitialOfferDataFactory {
  // Creates it for an InterstitialOffer or an InAppMessageData. Returns null if there is nothing to buy.
  static std::shared_ptr<const InterstitialOfferData> TryCreate(const Engine::Any& context);
};

}  // namespace Quib
