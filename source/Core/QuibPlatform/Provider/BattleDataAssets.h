#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

#include "engine/assets/Bundle.h"
#include "engine/core/Text.h"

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
  // Assets belong to the main thread: who needs one elsewhere waits for the next frame. CancelledError: there is none.
  static void RunOnMainThread(const std::function<void()>& work);

 private:
  static Engine::Ref<Engine::Bundle> StatsBundle();
  static Engine::Ref<Engine::Bundle> SkillBundle();
};

// What has been made of assets, by id in any letter case. Any thread may ask.
template <class T>
class BattleDataCache {
 public:
  using Entry = std::shared_ptr<const T>;

  std::optional<Entry> Find(std::string_view id) const {
    std::lock_guard lock(_lock);
    auto known = _entries.find(Engine::ToLower(id));
    return known == _entries.end() ? std::nullopt : std::optional(known->second);
  }
  // The first entry of an id stays, since rules compare records by identity. Null: there is nothing, don't look again.
  Entry Keep(std::string_view id, Entry entry) {
    std::lock_guard lock(_lock);
    return _entries.emplace(Engine::ToLower(id), std::move(entry)).first->second;
  }
  template <class Read>
  Entry FindOrRead(std::string_view id, Read read) {  // what should be known from then on is kept by `read`
    if (std::optional<Entry> known = Find(id)) return *known;
    Entry entry;
    BattleDataAssets::RunOnMainThread([&] { entry = read(); });
    return entry;
  }
  void Clear() {
    std::lock_guard lock(_lock);
    _entries.clear();
  }

 private:
  mutable std::mutex _lock;
  std::map<std::string, Entry> _entries;  // by lower-case id
};

}  // namespace Quib
