#include "source/Common/Errors/ErrorHandlerMapping.h"

#include "engine/assets/Resources.h"

namespace Quib {

DESCRIBE(ErrorHandlerMapping, Engine::DataAsset, _defaultConfigForWarningError, _defaultConfigForCriticalError,
         _defaultConfigForAmendableError, _defaultConfigForNetworkError, _defaultReturnHomeOrCityBuilderError,
         _errorMapping, _ignoreErrorMapping);

Engine::Ref<ErrorHandlerMapping> ErrorHandlerMapping::Instance() {
  return Engine::Resources::Load<ErrorHandlerMapping>("data/ErrorHandlerMapping");
}

ErrorHandlerMapping::Configuration ErrorHandlerMapping::GetConfigDataForError(
    int32_t customErrorType, DefaultErrorType defaultErrorIfNotHandled) const {
  auto mapped = _errorMapping.find(customErrorType);
  if (mapped != _errorMapping.end() && mapped->second && !CheckIgnoreError(customErrorType)) return mapped->second;
  switch (defaultErrorIfNotHandled) {
    case DefaultErrorType::AMENDABLE:
      return GetAmendableErrorConfig();
    case DefaultErrorType::WARNING:
      return GetWarningErrorConfig();
    case DefaultErrorType::CRITICAL:
      return GetCriticalErrorConfig();
    default:
      return nullptr;
  }
}

bool ErrorHandlerMapping::CheckIgnoreError(int32_t customErrorType) const {
  return std::find(_ignoreErrorMapping.begin(), _ignoreErrorMapping.end(), customErrorType) !=
         _ignoreErrorMapping.end();
}

}  // namespace Quib
