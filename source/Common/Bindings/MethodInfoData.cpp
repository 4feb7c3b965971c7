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
  if (MethodInfo->Parameters.empty()) {
    MethodInfo->Call(*Target, {});
  } else {
    MethodInfo->Call(*Target, std::span(&value, 1));
  }
}

}  // namespace Quib
