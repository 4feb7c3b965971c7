#pragma once

#include "engine/assets/DataAsset.h"
#include "framework/Collections/SerializableDictionary.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"

namespace Quib {

ENUM(DefaultErrorType, NONE = -1, AMENDABLE = 0, WARNING = 1, CRITICAL = 2);

// The configurations that say how the server's errors are shown, by error code. All callers get the same object, so
// they can listen for the end of its popups.
class ErrorHandlerMapping : public Engine::DataAsset {
 public:
  using Configuration = std::shared_ptr<const ErrorConfigData>;  // may be null

  static Engine::Ref<ErrorHandlerMapping> Instance();
  // If there is no configuration for that code, or the code is in _ignoreErrorMapping, returns the default one of that
  // kind; null for NONE.
  Configuration GetConfigDataForError(int32_t customErrorType, DefaultErrorType defaultErrorIfNotHandled) const;
  bool CheckIgnoreError(int32_t customErrorType) const;

  Configuration GetCriticalErrorConfig() const { return _defaultConfigForCriticalError; }
  Configuration GetWarningErrorConfig() const { return _defaultConfigForWarningError; }
  Configuration GetAmendableErrorConfig() const { return _defaultConfigForAmendableError; }
  Configuration GetNetworkErrorConfig() const { return _defaultConfigForNetworkError; }
  Configuration GetReturnHomeOrCityBuilderErrorConfig() const { return _defaultReturnHomeOrCityBuilderError; }

 private:
  std::shared_ptr<ErrorConfigData> _defaultConfigForWarningError, _defaultConfigForCriticalError,
      _defaultConfigForAmendableError, _defaultConfigForNetworkError, _defaultReturnHomeOrCityBuilderError;
  Morvent::Dictionary::SerializableDictionary<int32_t, std::shared_ptr<ErrorConfigData>> _errorMapping;
  std::vector<int32_t> _ignoreErrorMapping;
  DESCRIBED(ErrorHandlerMapping)
};

}  // namespace Quib
