#include "source/Features/Debug/Errors/ErrorHandlingToolViewModel.h"

#include "engine/assets/Scenes.h"
#include "protocol/error_codes.h"
#include "protocol/operations.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(ErrorHandlingToolViewModel, ViewModel, ActiveErrors, ReferenceErrors, ReferenceRequests, ErrorCodePopup,
         RequestPathPopup, InputFilter, AddNewError, ClearData, CloseErrorChoicePopup, CloseRequestChoicePopup,
         OnErrorFilterChanged, OnRequestFilterChanged, CloseErrorHandlingTool);

void ErrorHandlingToolViewModel::HandleEnable() {
  ViewModel::HandleEnable();
  _referenceRequests.clear();
  for (const auto& one : Client::Operations()) _referenceRequests.push_back(MakeContext({.RequestPath = one.Path}));
  _referenceErrors.clear();
  for (const auto error : Engine::EnumValues<Client::TECustomErrorType>()) {
    _referenceErrors.push_back(MakeContext({.Code = int32_t(error), .Type = Engine::EnumName(error)}));
  }
  PopulateActiveErrors();
}

ErrorHandlingToolViewModel::Context ErrorHandlingToolViewModel::MakeContext(const ErrorHandlingData& data,
                                                                            size_t index) {
  return std::make_shared<ErrorHandlingElementContext>(data, ErrorHandlingElementData{index, this});
}

std::string ErrorHandlingToolViewModel::GetEnumName(int32_t errorCode) {
  const std::string name = Engine::EnumName(Client::TECustomErrorType(errorCode));
  return name == std::to_string(errorCode) ? "" : name;
}

void ErrorHandlingToolViewModel::CloseErrorHandlingTool() {
  Engine::Scenes::Unload(DebugErrorHandling::TOOL_SCENE_NAME);
}

// ---- The active errors

void ErrorHandlingToolViewModel::PopulateActiveErrors() {
  _activeErrors.clear();
  const auto stored = DebugErrorHandling::LoadActiveErrors().value_or(ErrorHandlingPersistedData());
  for (const auto& data : stored.ErrorHandlingDatas) _activeErrors.push_back(MakeContext(data, _activeErrors.size()));
  ActiveErrors = _activeErrors;
}

void ErrorHandlingToolViewModel::SaveActiveErrors() {
  ErrorHandlingPersistedData stored;
  for (const auto& row : _activeErrors) stored.ErrorHandlingDatas.push_back(row->HandlingData);
  DebugErrorHandling::SaveActiveErrors(stored);
}

void ErrorHandlingToolViewModel::AddNewError() {
  _activeErrors.push_back(MakeContext({}, _activeErrors.size()));
  ActiveErrors = _activeErrors;
}

void ErrorHandlingToolViewModel::AddErrorToActive(const Context& context) {
  context->ElementData.Index = _activeErrors.size();
  _activeErrors.push_back(context);
  SaveActiveErrors();
  PopulateActiveErrors();
}

void ErrorHandlingToolViewModel::RemoveErrorFromActive(const Context& context) {
  _activeErrors.erase(_activeErrors.begin() + ptrdiff_t(context->ElementData.Index));
  SaveActiveErrors();
  PopulateActiveErrors();
}

void ErrorHandlingToolViewModel::ClearData() {
  DebugErrorHandling::DeleteActiveErrors();
  PopulateActiveErrors();
}

// ---- Choosing

void ErrorHandlingToolViewModel::OpenErrorChoicePopup(const Context& context) {
  _currentErrorHandlingElementContext = context;
  InputFilter = "";
  ShowAllErrors();
  ErrorCodePopup = true;
}
void ErrorHandlingToolViewModel::OpenRequestChoicePopup(const Context& context) {
  _currentErrorHandlingElementContext = context;
  InputFilter = "";
  ShowAllRequests();
  RequestPathPopup = true;
}

void ErrorHandlingToolViewModel::ApplyErrorChoice(const Context& chosen) {
  ErrorHandlingData& data = _currentErrorHandlingElementContext->HandlingData;
  data.Code = chosen->HandlingData.Code;
  data.Type = GetEnumName(data.Code);
  SaveActiveErrors();
  PopulateActiveErrors();
  CloseErrorChoicePopup();
}
void ErrorHandlingToolViewModel::ApplyRequestChoice(const Context& chosen) {
  _currentErrorHandlingElementContext->HandlingData.RequestPath = chosen->HandlingData.RequestPath;
  SaveActiveErrors();
  PopulateActiveErrors();
  CloseRequestChoicePopup();
}

void ErrorHandlingToolViewModel::CloseErrorChoicePopup() {
  _currentErrorHandlingElementContext.reset();
  ErrorCodePopup = false;
}
void ErrorHandlingToolViewModel::CloseRequestChoicePopup() {
  _currentErrorHandlingElementContext.reset();
  RequestPathPopup = false;
}

static ErrorHandlingToolViewModel::Contexts Filter(ErrorHandlingToolViewModel::Contexts all,
                                                   std::string ErrorHandlingData::* text, const std::string& content) {
  std::erase_if(all,
                [&](const auto& entry) { return !StringUtils::Contains(entry->HandlingData.*text, content, true); });
  return all;
}
void ErrorHandlingToolViewModel::OnErrorFilterChanged(const std::string& content) {
  ReferenceErrors = Filter(_referenceErrors, &ErrorHandlingData::Type, content);
}
void ErrorHandlingToolViewModel::OnRequestFilterChanged(const std::string& content) {
  ReferenceRequests = Filter(_referenceRequests, &ErrorHandlingData::RequestPath, content);
}

}  // namespace Quib
