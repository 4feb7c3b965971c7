#pragma once

#include <functional>
#include <string_view>

#include "engine/assets/Bundle.h"
#include "source/Battle/Common/PublishedMap.h"

namespace Quib {

// Finds the battle's data assets by their names. Returns null if the bundle doesn't contain the asset, or can't be
// opened.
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
  // Runs work with assets on the main thread and waits for it. Throws CancelledError if the application ends meanwhile.
  static void RunOnMainThreadAndWait(const std::function<void()>& work);

 private:
  static Engine::Ref<Engine::Bundle> StatsBundle();
  static Engine::Ref<Engine::Bundle> SkillBundle();
};

// Caches records that are made from assets, by id in any letter case, for any thread. A cached null means that there is
// no such record, and the asset isn't read again.
template <class T>
class BattleDataCache : public Battle::PublishedMap<std::shared_ptr<const T>> {
 public:
  using Record = std::shared_ptr<const T>;

  template <class Read>
  const Record& FindOrRead(std::string_view id, Read read) {  // `read` also adds to the cache what it should keep
    if (const Record* known = this->Find(id)) return *known;
    const Record* record = nullptr;
    BattleDataAssets::RunOnMainThreadAndWait([&] { record = &read(); });
    return *record;
  }
};

}  // namespace Quib
