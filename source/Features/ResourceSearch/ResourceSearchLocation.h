#pragma once

#include <map>

#include "source/Features/ResourceSearch/ResourceSearchHandler.h"

namespace Quib {

// One kind of places where items can be got. Each feature adds its own, in the order in which the player sees them:
//   static const ResourceSearchLocation::Entry<GachaResourceSearchLocation> _entry(4);
class ResourceSearchLocation : public Engine::Object {
 public:
  using Item = std::shared_ptr<GIModel>;
  using Sources = ResourceSearchHandler::Sources;
  using Callback = ResourceSearchHandler::Callback;

  virtual void GetLocalSources(const Item& /*item*/, Sources& /*sources*/) {}  // adds those that are known at once
  virtual void GetRemoteSources(const Item& /*item*/, Callback callback) { callback({}); }

  template <class T>
  struct Entry {
    explicit Entry(int32_t place) {
      Makers().emplace(place, []() -> Engine::Owned<ResourceSearchLocation> { return Engine::MakeOwned<T>(); });
    }
  };
  static std::vector<Engine::Owned<ResourceSearchLocation>> MakeAll();

 protected:
  // ReportPlaces calls `callback` with the places whose rewards may contain the item. RewardIds are the hashes of
  // their rewards.
  struct Place {
    ItemSource Source;
    std::vector<std::string> RewardIds;
  };
  enum class Kind { Rewards, Gachas };
  static void ReportPlaces(const Item& item, std::vector<Place> places, Callback callback, Kind kind = Kind::Rewards);

 private:
  using Maker = Engine::Owned<ResourceSearchLocation> (*)();
  static std::multimap<int32_t, Maker>& Makers();
};

}  // namespace Quib
