#include "source/Common/Environment/QuibServiceConfiguration.h"

#include <optional>

#include "engine/core/Frame.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Environment/EnvironmentSelectorService.h"

namespace Quib {

static std::optional<QuibServiceConfiguration> _instance;
static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr, [] { _instance.reset(); });

QuibServiceConfiguration& QuibServiceConfiguration::Instance() {
  if (!_instance) {
    auto selector = Glidan::ServiceFactory::Instance().Resolve<EnvironmentSelectorService>();
    const auto environment = selector->GetEnvironmentByPrefix("default");
    SetNewConfiguration(environment ? *environment : EnvironmentInfo());
  }
  return *_instance;
}

void QuibServiceConfiguration::SetNewConfiguration(const EnvironmentInfo& environment) {
  _instance = QuibServiceConfiguration{.EnvironmentName = environment.EnvironmentName,
                                       .APIEndpoint = environment.EnvironmentApiEndpoint,
                                       .CheatAPIEndpoint = environment.EnvironmentCheatApiEndpoint,
                                       .EnvironmentPrefix = environment.EnvironmentPrefix};
}

}  // namespace Quib
