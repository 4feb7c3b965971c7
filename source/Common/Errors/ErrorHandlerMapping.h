#pragma once

#include "engine/assets/DataAsset.h"
#include "framework/Collections/SerializableDictionary.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"

namespace Quib {

ENUM(DefaultErrorType, NONE = -1, AMENDABLE = 0, WARNING = 1, CRITICAL = 2);

// How the server's errors are shown, by their codes.
class ErrorHandlerMapping : public Engine::DataAsset {
 public:
  static Engine::Ref<ErrorHandlerMapping> Instance();
  // Without a configuration for that code the usual one of that kind; null for NONE.
  std::shared_ptr<const ErrorConfigData> GetConfigDataForError(int32_t customErrorType,
                                                               DefaultErrorType defaultErrorIfNotHandled) const;
  bool CheckIgnoreError(int32_t customErrorType) const;

 private:
  ErrorConfigData _defaultConfigForWarningError, _defaultConfigForCriticalError, _defaultConfigForAmendableError,
      _defaultConfigForNetworkError, _defaultReturnHomeOrCityBuilderError;
  Morvent::Dictionary::SerializableDictionary<int32_t, ErrorConfigData> _errorMapping;
  std::vector<int32_t> _ignoreErrorMapping;
  DESCRIBED(ErrorHandlerMapping)
};

}  // namespace Quib
