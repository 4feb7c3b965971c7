#pragma once

#include "source/Common/Bindings/BgColorSet.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Game/Catalogue/Models/Merchandising.h"

namespace Quib {

class GIModel;
struct InAppMessageData;

// All that the popup of an offer shows and does, whoever makes it: an event of the game's, or a message of the publisher's.
struct InterstitialOfferData {
  std::string Id, Name;                              // for whoever counts them
  std::string HomeIconId;
  std::string Title, Description, BadgeDescription;  // finished texts; "": none
  bool HasBadge = false;
  InterstitialOfferVisualType VisualType = InterstitialOfferVisualType::Legacy;
  std::string IconPath, IconUrl;  // the one or the other, else the item
  std::shared_ptr<GIModel> IconItem;
  std::string BackgroundUrl;  // "": the colours
  std::optional<BgColorSet> BackgroundColors;
  std::string AssetsPath;  // of the newer looks' art

  std::shared_ptr<GIBaseProduct> Product;
  std::shared_ptr<Quib::StoreProduct> StoreProduct;  // null: no store has it
  int64_t EndDate = -1;                              // of the server, in milliseconds; -1: none
  int64_t WarningColorDuration = 0;                  // seconds; 0: the time that is left has always the same colour
  Engine::Color TimerStandardColor, TimerWarningColor;

  Engine::Callback<int64_t()> RemainingPurchases;  // -1: as many as he likes
  Engine::Callback<bool(StoreFacade::Ended)> Buy;  // false: no purchase has begun
  Engine::Callback<void()> Seen;

  bool IsSoldOut() const { return RemainingPurchases() == 0; }
};

struct InterstitialOfferDataFactory {
  // Of an InterstitialOffer or an InAppMessageData. Null: there is nothing to buy.
  static std::shared_ptr<const InterstitialOfferData> TryCreate(const Engine::Any& context);
};

}  // namespace Quib
