#pragma once

#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

// An item of the catalogue. Keeps the server's record, and its functions read the values there.
//   class GICharacterPiece : public CatalogueItem<Client::TCharacterPiece, GameItemType::CharacterPiece> {
//    public:
//     const std::string& CharacterId() const { return Data().CharacterId; }
//   };
template <class Record, GameItemType list, class Base = GIBaseItem>
class CatalogueItem : public Base {
 public:
  using Source = Record;
  static constexpr GameItemType List = list;  // the type under which the catalogue lists it
  GameItemType Type() const override { return list; }

  void Take(std::shared_ptr<const Record> record) {
    _record = std::move(record);
    Base::Read(_record);
    Prepare();
  }
  void Copy(const GIModel& newItem) override {
    if (auto* item = dynamic_cast<const CatalogueItem*>(&newItem)) Take(item->_record);
  }
  bool DetachFromResponse(const std::shared_ptr<const Client::TBase>& response) override {
    if (_record.owner_before(response) || response.owner_before(_record)) return false;
    Take(std::make_shared<Record>(*_record));
    return true;
  }

 protected:
  const Record& Data() const { return *_record; }
  virtual void Prepare() {}  // precomputes what would be slow at each call

 private:
  std::shared_ptr<const Record> _record{std::shared_ptr<void>(), &Record::None()};  // keeps the response alive
};

// Creates a new item, from a record in a response or from one that the game has filled itself.
template <class T>
std::shared_ptr<T> MakeItem(std::shared_ptr<const typename T::Source> record) {
  auto item = std::make_shared<T>();
  item->Take(std::move(record));
  return item;
}
template <class T>
std::shared_ptr<T> MakeItem(typename T::Source record) {
  return MakeItem<T>(std::make_shared<const typename T::Source>(std::move(record)));
}

}  // namespace Quib
