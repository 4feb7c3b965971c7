#include "source/Game/Services/Collaborator.h"

#include "source/Game/Services/ClientServices.h"

namespace Quib {

Collaborator::operator ClientServices&() const { return *Glidan::ServiceFactory::Instance().Resolve<ClientServices>(); }

Engine::Ref<IClientSubService> Collaborator::FindService(const std::type_info& key,
                                                         bool (*is)(const IClientSubService&)) const {
  ClientServices& services = Collaborator();
  if (auto known = services.Find(key)) return known;
  for (const auto& [_, service] : services.All()) {
    if (is(*service)) return *service;
  }
  if (Constructed) services.Missed.push_back({Constructed, &key, is});
  return {};
}

}  // namespace Quib
