#pragma once

#include "source/Common/Errors/DebugErrorHandling.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Developers choose which requests fail, how, and after how many seconds. The errors stay active until they are
// removed, also after a restart.
class ErrorHandlingToolViewModel : public ViewModel {
 public:
  struct ErrorHandlingElementData {
    size_t Index = 0;  // in the list of active errors
    Engine::Ref<ErrorHandlingToolViewModel> ToolViewModel;
  };
  struct ErrorHandlingElementContext {  // of a row in any of the three lists
    ErrorHandlingData HandlingData;
    ErrorHandlingElementData ElementData;
  };
  using Context = std::shared_ptr<ErrorHandlingElementContext>;
  using Contexts = std::vector<Context>;

  PropertyBinding<Contexts> ActiveErrors, ReferenceErrors, ReferenceRequests;
  PropertyBinding<bool> ErrorCodePopup, RequestPathPopup;
  PropertyBinding<std::string> InputFilter;

  void HandleEnable() override;

  // ---- The active errors
  void AddNewError();  // saved with its first change
  void AddErrorToActive(const Context& context);
  void RemoveErrorFromActive(const Context& context);
  void SaveActiveErrors();
  void ClearData();

  // ---- Choosing the error code and the request of an active error
  void OpenErrorChoicePopup(const Context& context);
  void OpenRequestChoicePopup(const Context& context);
  void ApplyErrorChoice(const Context& chosen);
  void ApplyRequestChoice(const Context& chosen);
  void CloseErrorChoicePopup();
  void CloseRequestChoicePopup();
  void ShowAllErrors() { ReferenceErrors = _referenceErrors; }
  void ShowAllRequests() { ReferenceRequests = _referenceRequests; }
  void OnErrorFilterChanged(const std::string& content);
  void OnRequestFilterChanged(const std::string& content);

  static std::string GetEnumName(int32_t errorCode);  // empty: there is no such error
  void CloseErrorHandlingTool();

 private:
  Context MakeContext(const ErrorHandlingData& data, size_t index = 0);
  void PopulateActiveErrors();

  Contexts _activeErrors, _referenceErrors, _referenceRequests;
  Context _currentErrorHandlingElementContext;  // the active error for which a value is being chosen
  DESCRIBED(ErrorHandlingToolViewModel)
};

}  // namespace Quib
