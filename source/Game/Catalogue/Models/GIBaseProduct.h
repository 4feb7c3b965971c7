#pragma once

#include <optional>

#include "source/Game/Catalogue/Models/CatalogueItem.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

// What the store sells.
class GIBaseProduct : public GIBaseItem {
 public:
  using Items = std::vector<GIQuantifiedGameItemReference>;

  Items PurchasedItems() const;  // what one purchase gives
  std::optional<GIQuantifiedGameItemReference> GetPurchasedItemById(std::string_view id) const;  // the first
  virtual bool IgnoreQuantityCap() const { return false; }              // may exceed the player's cap
  const std::string& HashReference() const { return *_hashReference; }  // of the rewards behind it
  const std::string& IconUrl() const { return *_iconUrl; }              // used in place of the asset
  bool IsBadged() const { return _isBadged; }
  bool HasSpecialReveal() const { return _hasSpecialReveal; }
  // Buying the product changes the login calendars at once.
  bool NeedsFastSegmentation() const { return _needsFastSegmentation; }
  // How it is paid for. If neither is true, its card leads to the offers of advertisers.
  virtual bool IsForItems() const { return false; }
  virtual bool IsForMoney() const { return false; }
  virtual bool AllowAds() const { return false; }  // a rewarded video pays for it

 protected:
  GIBaseProduct();
  template <class Record>
  void Read(const std::shared_ptr<const Record>& record) {
    GIBaseItem::Read(record);
    _iconUrl = &record->IconUrl;
    _hasSpecialReveal = record->SpecialReveal;
    if constexpr (requires { record->PurchasedItems; }) {
      _purchasedItems = &record->PurchasedItems;
      _hashReference = &record->HashReference;
      _isBadged = record->IsBadged;
      _needsFastSegmentation = record->NeedsFastSegmentation;
    }
  }

 private:
  // These are in the record.
  const std::vector<Client::TQuantifiedGameItemReference>* _purchasedItems = nullptr;
  const std::string *_hashReference, *_iconUrl;

  bool _isBadged = false, _hasSpecialReveal = false, _needsFastSegmentation = false;
};

}  // namespace Quib
