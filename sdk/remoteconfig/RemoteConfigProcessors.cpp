#include "sdk/remoteconfig/RemoteConfigProcessors.h"

#include <algorithm>

namespace Kestrix::RemoteConfig {

static RemoteConfigProcessors& All() { return KestrixServiceFactory::GetService<RemoteConfigProcessors>(); }

void RemoteConfigProcessors::AddRemoteConfigProcessor(RemoteSettings& processor) {
  auto& processors = All()._processors;
  bool isKnown = std::ranges::any_of(processors, [&](const auto& other) { return other == &processor; });
  if (!isKnown) processors.push_back(processor);
}
std::vector<Engine::Ref<RemoteSettings>> RemoteConfigProcessors::GetAll() { return All()._processors; }
void RemoteConfigProcessors::UnRegisterAll() { All()._processors.clear(); }

}  // namespace Kestrix::RemoteConfig
