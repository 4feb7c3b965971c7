#include "sdk/core/ServiceBehaviours.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/core/Type.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix {

static ServiceBehaviourRegister& Register() { return KestrixServiceFactory::GetService<ServiceBehaviourRegister>(); }

void ServiceBehaviourRegister::Add(AbstractServiceBehaviour& behaviour) {
  auto& entries = Register()._entries;
  int32_t priority = behaviour.Priority();
  auto next = std::ranges::upper_bound(entries, priority, {}, &Entry::Priority);
  entries.insert(next, {priority, behaviour});
}

void ServiceBehaviourRegister::Remove(AbstractServiceBehaviour& behaviour) {
  std::erase_if(Register()._entries, [&](const Entry& entry) { return entry.Behaviour == &behaviour; });
}

void ServiceBehaviourRegister::NotifyAll(const std::function<void(AbstractServiceBehaviour&)>& call) {
  auto entries = Register()._entries;  // a copy, since a call may add others
  for (const Entry& entry : entries) {
    if (!entry.Behaviour) continue;
    std::string name = Engine::TypeName(typeid(*entry.Behaviour));
    Engine::FrameClock::Guard(name + " of the SDK failed", [&] { call(*entry.Behaviour); });
  }
}

}  // namespace Kestrix
