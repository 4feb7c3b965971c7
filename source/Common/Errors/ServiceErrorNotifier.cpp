#include "source/Common/Errors/ServiceErrorNotifier.h"

#include "engine/core/Error.h"

namespace Quib {

std::multimap<int32_t, ServiceErrorNotifier::Maker>& ServiceErrorNotifier::Makers() {
  static std::multimap<int32_t, Maker> makers;
  return makers;
}
void ServiceErrorNotifier::AddHandler(int32_t order, Maker make) { Makers().emplace(order, make); }

ServiceErrorNotifier::ServiceErrorNotifier() {
  for (const auto& [order, make] : Makers()) _handlers.push_back(make());
}

void ServiceErrorNotifier::NotifyServiceError(const BaseServiceError& error) {
  for (const auto& handler : _handlers) {
    if (handler->CanHandle(error)) return handler->HandleError(error);
  }
  Engine::NotBuilt("DefaultServiceErrorHandler::HandleError");
}

}  // namespace Quib
