#pragma once

#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Catalogue/Models/ILocalizableItem.h"

namespace Quib {

namespace Client {
struct TBase;
}

// A definition from the server's catalogue. All code shares the same object, which a newer catalogue updates. The
// derived classes are CatalogueItems.
class GIModel : public Engine::Object, public ILocalizableItem {
 public:
  const std::string& Id() const { return *_id; }  // unique in the whole catalogue
  const std::string& Name() const { return *_name; }
  int32_t HashId() const { return _hashId; }  // TextHash of the id
  virtual GameItemType Type() const = 0;

  const std::string& ItemName() const override { return *_name; }
  std::string GetLocalizationKey(std::string_view keyType) const override;
  virtual std::string ToString() const;  // for logs

  virtual void Copy(const GIModel& newItem) = 0;  // takes over all values, if it is of the same class
  // If the model's record is part of that response, copies the record, so that the response can be freed. Returns true
  // if it was.
  virtual bool DetachFromResponse(const std::shared_ptr<const Client::TBase>& response) = 0;

 protected:
  using Texts = Client::SortedMap<std::string, std::string>;
  GIModel();
  // Each base class reads its own fields of the record.
  template <class Record>
  void Read(const std::shared_ptr<const Record>& record) {
    const Texts* texts = nullptr;
    if constexpr (requires { record->LocalizationKeysMap; }) texts = &record->LocalizationKeysMap;
    if constexpr (requires { record->LocalizationKeyMap; }) texts = &record->LocalizationKeyMap;
    if constexpr (requires { record->Identifier; }) {
      SetNames(record->Identifier, record->Name, texts);
    } else {
      SetNames(record->Id, record->Name, texts);
    }
  }

 private:
  void SetNames(const std::string& id, const std::string& name, const Texts* texts);

  const std::string *_id, *_name;  // in the record
  const Texts* _texts = nullptr;
  int32_t _hashId = 0;
};

// A block of settings.
class GIConfig : public GIModel {};

// A model that players see.
class GIBaseItem : public GIModel, public IAssetMapHolder {
 public:
  const std::string& ItemName() const final { return Name(); }
  int16_t RequiredPlayerLevel() const { return _requiredPlayerLevel; }
  const AssetMap& AssetsMap() const override { return _assetsMap; }
  std::string ToString() const override;

 protected:
  template <class Record>
  void Read(const std::shared_ptr<const Record>& record) {
    GIModel::Read(record);
    if constexpr (requires { record->RequiredPlayerLevel; }) _requiredPlayerLevel = record->RequiredPlayerLevel;
    if constexpr (requires { record->RequiredLevel; }) _requiredPlayerLevel = int16_t(record->RequiredLevel);
    if constexpr (requires { record->AssetsMap; }) {
      _assetsMap = std::shared_ptr<const AssetMap::OfRecord>(record, &record->AssetsMap);
    }
  }

 private:
  int16_t _requiredPlayerLevel = -1;
  AssetMap _assetsMap;
};

// An item that may have a cap for each player.
class GIBaseCappedItem : public GIBaseItem {
 public:
  int32_t QuantityCap() const { return _quantityCap; }  // below 1: no limit
  bool HideAmount() const { return _hideAmount; }
  // "7/50" for an item with a cap, "" if screens don't show it, else `otherwise`.
  std::string GetFormattedAmount(int32_t itemQuantity, std::string otherwise) const;

 protected:
  template <class Record>
  void Read(const std::shared_ptr<const Record>& record) {
    GIBaseItem::Read(record);
    _quantityCap = record->QuantityCap;
    _hideAmount = record->HideAmount;
  }

 private:
  int32_t _quantityCap = 0;
  bool _hideAmount = false;
};

}  // namespace Quib
