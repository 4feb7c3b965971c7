#include "source/Game/Services/ServiceLookup.h"

#include "source/Game/Services/ClientServices.h"

namespace Quib {

ServiceLookup::operator ClientServices&() const {
  return *Glidan::ServiceFactory::Instance().Resolve<ClientServices>();
}

Engine::Ref<IClientSubService> ServiceLookup::FindService(const std::type_info& key,
                                                          bool (*is)(const IClientSubService&)) const {
  ClientServices& services = ServiceLookup();
  if (auto known = services.Find(key)) return known;
  for (const auto& [_, service] : services.All()) {
    if (is(*service)) return *service;
  }
  if (Requester) services.Missed.push_back({Requester, &key, is});
  return {};
}

}  // namespace Quib
