#include "source/Common/Bindings/MethodInfoData.h"

namespace Quib {

std::optional<MethodInfoData> MethodInfoData::Find(const Engine::Ref<ViewModel>& viewModel, std::string_view methodName,
                                                   std::type_index argument) {
  const auto* method = viewModel && !methodName.empty() ? viewModel->GetType().FindOperation(methodName) : nullptr;
  if (!method || method->Result != typeid(void)) return std::nullopt;
  const auto& parameters = method->Parameters;
  const bool fits = parameters.empty() || (parameters.size() == 1 && parameters[0] == argument);
  return fits ? std::optional(MethodInfoData{viewModel, method}) : std::nullopt;
}

void MethodInfoData::Invoke(const Engine::Any& value) const {
  if (!Target) return;
  Engine::FrameClock::Guard(Engine::TypeName(typeid(*Target)) + "." + std::string(MethodInfo->Name) + " failed", [&] {
    MethodInfo->Call(*Target, std::span(&value, MethodInfo->Parameters.empty() ? 0 : 1));
  });
}

}  // namespace Quib
