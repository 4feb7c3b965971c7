#include "sdk/core/KestrixServiceFactory.h"

#include <mutex>
#include <unordered_map>
#include <vector>

namespace Kestrix {
namespace {

struct Services {
  std::recursive_mutex Lock;  // recursive, since a service's constructor may request others
  std::unordered_map<std::type_index, Engine::Ref<Engine::Object>> ByKind;
  std::vector<Engine::Owned<Engine::Object>> Kept;  // in the order of creation
};
Services& All() {
  static Services services;
  return services;
}

}  // namespace

void KestrixServiceFactory::Keep(Engine::Owned<Engine::Object> made, std::initializer_list<std::type_index> kinds) {
  std::lock_guard lock(All().Lock);
  for (std::type_index kind : kinds) All().ByKind[kind] = made.get();
  All().Kept.push_back(std::move(made));
}

void KestrixServiceFactory::File(std::type_index kind, Engine::Object* service) {
  std::lock_guard lock(All().Lock);
  All().ByKind[kind] = service;
}

Engine::Object* KestrixServiceFactory::Find(std::type_index kind) {
  std::lock_guard lock(All().Lock);
  auto found = All().ByKind.find(kind);
  return found == All().ByKind.end() ? nullptr : found->second.Get();
}

Engine::Object* KestrixServiceFactory::FindOrMake(std::type_index kind, void (*make)()) {
  std::lock_guard lock(All().Lock);
  if (!Find(kind)) make();
  return Find(kind);
}

void KestrixServiceFactory::End() {
  while (true) {
    Engine::Owned<Engine::Object> last;  // destroyed outside the lock, since other threads may be waiting for it
    std::lock_guard lock(All().Lock);
    if (All().Kept.empty()) break;
    last = std::move(All().Kept.back());
    All().Kept.pop_back();
  }
  std::lock_guard lock(All().Lock);
  All().ByKind.clear();
}

}  // namespace Kestrix
