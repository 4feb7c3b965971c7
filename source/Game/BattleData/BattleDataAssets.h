#pragma once

#include <functional>
#include <string_view>

#include "engine/assets/Bundle.h"
#include "source/Battle/Common/PublishedMap.h"

namespace Quib {

// The data assets of the battle, by name. None: the bundle lacks it, or can't be opened.
struct BattleDataAssets {
  template <class T>
  static Engine::Ref<T> LoadFromStats(std::string_view name) {
    Engine::Ref<Engine::Bundle> bundle = StatsBundle();
    return bundle ? bundle->Load<T>(name) : nullptr;
  }
  template <class T>
  static Engine::Ref<T> LoadFromSkills(std::string_view name) {
    Engine::Ref<Engine::Bundle> bundle = SkillBundle();
    return bundle ? bundle->Load<T>(name) : nullptr;
  }
  // Runs work with assets on the main thread and waits for it. CancelledError: the application has ended meanwhile.
  static void RunOnMainThread(const std::function<void()>& work);

 private:
  static Engine::Ref<Engine::Bundle> StatsBundle();
  static Engine::Ref<Engine::Bundle> SkillBundle();
};

// Records made of assets, by id in any letter case, for any thread. Null: the asset is missing and isn't looked for
// again.
template <class T>
class BattleDataCache : public Battle::PublishedMap<std::shared_ptr<const T>> {
 public:
  using Record = std::shared_ptr<const T>;

  template <class Read>
  const Record& FindOrRead(std::string_view id, Read read) {  // `read` adds to the cache what is to stay known
    if (const Record* known = this->Find(id)) return *known;
    const Record* record = nullptr;
    BattleDataAssets::RunOnMainThread([&] { record = &read(); });
    return *record;
  }
};

}  // namespace Quib
