#pragma once

#include "client/Record.h"
#include "source/Game/Catalogue/CatalogueIndex.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// Turns one of the lists in a server's response into models of the catalogue. Lists are registered in ModelLists.cpp,
// or beside the class of their models:
//   static const ModelList::Entry _lists[] = {
//       ModelList::From<&TListModelsResponse::BankListResponse, &TListBankResponse::BankList, GIBank>(),
//       ModelList::From<&TListGameTitleResponse::GameTitleList, GIPlayerTitle>(), …
struct ModelList {
  using Response = std::shared_ptr<const Client::TBase>;
  using Models = CatalogueIndex::Models;
  using Maker = void (*)(const Response& response, Models& models);

  const Client::RecordTable* Source;  // the record type that has the list
  GameItemType Type;                  // the type under which its models are listed
  Maker Make;                         // on any thread

  struct Entry {
    Entry(const ModelList& list) { All().push_back(list); }
  };

  // If a feature needs more of such a response than its models, it registers a reader. It is called when the models
  // are in the catalogue:
  //   static const ModelList::Reader _cards(+[](const TListCampaignModelsResponse& response) { … });
  struct Reader {
    template <class Record>
    explicit Reader(void (*read)(const Record& response))
        : Source(&Record::Own),
          Function(reinterpret_cast<void (*)()>(read)),
          Call([](const Reader& reader, const Client::TBase& response) {
            reinterpret_cast<void (*)(const Record&)>(reader.Function)(static_cast<const Record&>(response));
          }) {
      Readers().push_back(*this);
    }
    const Client::RecordTable* Source;
    void (*Function)();
    void (*Call)(const Reader& reader, const Client::TBase& response);
  };
  static void NotifyReaders(const Client::TBase& response);

  template <auto list, auto records, class T>  // for a list in a nested record of the response
  static ModelList From() {
    using Record = ClassOf<decltype(list)>;
    return {&Record::Own, T::List, [](const Response& response, Models& models) {
              AddModels<T>(response, (*(static_cast<const Record&>(*response).*list)).*records, models);
            }};
  }
  template <auto records, class T>  // for a list in the response itself
  static ModelList From() {
    using Record = ClassOf<decltype(records)>;
    return {&Record::Own, T::List, [](const Response& response, Models& models) {
              AddModels<T>(response, static_cast<const Record&>(*response).*records, models);
            }};
  }

  // A model that can't be created is logged and skipped.
  template <class T>
  static void AddModel(const Response& response, const typename T::Source& record, Models& models) {
    if constexpr (requires { T::IsValidData(record); }) {
      if (!T::IsValidData(record)) return;
    }
    Engine::FrameClock::Guard("A catalogue item is invalid", [&] {
      models.push_back(MakeItem<T>(std::shared_ptr<const typename T::Source>(response, &record)));
    });
  }

  static CatalogueIndex Read(const Response& response);  // all models in the response; on any thread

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
  static void AddModels(const Response& response, const Records& records, Models& models) {
    models.reserve(models.size() + records.size());
    for (const auto& record : records) AddModel<T>(response, record, models);
  }
  static std::vector<ModelList>& All();
  static std::vector<Reader>& Readers();
};

}  // namespace Quib
