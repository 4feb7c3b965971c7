#pragma once

#include "client/Record.h"
#include "source/Game/Catalogue/CatalogueIndex.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// One of the lists in an answer of the server: its records, and the class of the models that they become. The file of
// that class adds the list:
//   static const ModelList::Entry _lists[] = {
//       ModelList::From<&TListModelsResponse::BankListResponse, &TListBankResponse::BankList, GIBank>(),
//       ModelList::From<&TListGameTitleResponse::GameTitleList, GIPlayerTitle>(), …
struct ModelList {
  using Answer = std::shared_ptr<const Client::TBase>;
  using Models = CatalogueIndex::Models;
  using Maker = void (*)(const Answer& answer, Models& models);

  const Client::RecordTable* Source;  // of the answer
  GameItemType Type;                  // where its models are filed
  Maker Make;                         // by any thread

  struct Entry {
    Entry(const ModelList& list) { All().push_back(list); }
  };

  // A feature that needs more of such an answer than its models adds a reader. It is called when they are in the
  // catalogue:
  //   static const ModelList::Reader _cards(+[](const TListCampaignModelsResponse& answer) { … });
  struct Reader {
    template <class Record>
    explicit Reader(void (*read)(const Record& answer))
        : Source(&Record::Own),
          Function(reinterpret_cast<void (*)()>(read)),
          Call([](const Reader& reader, const Client::TBase& answer) {
            reinterpret_cast<void (*)(const Record&)>(reader.Function)(static_cast<const Record&>(answer));
          }) {
      Readers().push_back(*this);
    }
    const Client::RecordTable* Source;
    void (*Function)();
    void (*Call)(const Reader& reader, const Client::TBase& answer);
  };
  static void TellReaders(const Client::TBase& answer);

  template <auto list, auto records, class T>  // in a list of its own within the answer
  static ModelList From() {
    using Record = ClassOf<decltype(list)>;
    return {&Record::Own, T::List, [](const Answer& answer, Models& models) {
              AddModels<T>(answer, (*(static_cast<const Record&>(*answer).*list)).*records, models);
            }};
  }
  template <auto records, class T>  // in the answer itself
  static ModelList From() {
    using Record = ClassOf<decltype(records)>;
    return {&Record::Own, T::List, [](const Answer& answer, Models& models) {
              AddModels<T>(answer, static_cast<const Record&>(*answer).*records, models);
            }};
  }

  // A model that can't be made is logged and left out.
  template <class T>
  static void AddModel(const Answer& answer, const typename T::Source& record, Models& models) {
    if constexpr (requires { T::IsValidData(record); }) {
      if (!T::IsValidData(record)) return;
    }
    Engine::FrameClock::Guard("An item of the catalogue is unusable", [&] {
      models.push_back(MakeItem<T>(std::shared_ptr<const typename T::Source>(answer, &record)));
    });
  }

  static CatalogueIndex Read(const Answer& answer);  // all models of the answer; any thread

 private:
  template <class M>
  struct Member;
  template <class C, class V>
  struct Member<V C::*> {
    using Class = C;
  };
  template <class M>
  using ClassOf = typename Member<M>::Class;

  template <class T, class Records>
  static void AddModels(const Answer& answer, const Records& records, Models& models) {
    models.reserve(models.size() + records.size());
    for (const auto& record : records) AddModel<T>(answer, record, models);
  }
  static std::vector<ModelList>& All();
  static std::vector<Reader>& Readers();
};

}  // namespace Quib
