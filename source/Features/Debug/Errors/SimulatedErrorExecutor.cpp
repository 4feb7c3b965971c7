#include "source/Features/Debug/Errors/SimulatedErrorExecutor.h"

#include "client/Request.h"
#include "framework/Frames/EventProxy.h"
#include "protocol/envelope.h"

namespace Quib {

static const EngineRequestExecutorFactory::Entry<SimulatedErrorExecutor> _entry(ExecutorType::EngineWebRequestExecutor);

// Some requests add an argument to their path, so the errors of the shorter paths count, too: "/model/listModels/7" is
// found as "/model/listModels".
static std::optional<ErrorHandlingData> FindError(std::string path) {
  for (; !path.empty(); path.resize(path.rfind('/'))) {
    const auto error = DebugErrorHandling::GetActiveError(path);
    if (error && !error->Type.empty()) return error;  // without a type the error isn't fully chosen yet
    if (path.find('/') == std::string::npos) break;
  }
  return std::nullopt;
}

void SimulatedErrorExecutor::AddExecutorDoneListener(DoneListener listener) {
  _refusedListeners.Add(listener);
  EngineRequestExecutor::AddExecutorDoneListener(std::move(listener));
}

void SimulatedErrorExecutor::Prepare(std::shared_ptr<Client::Request> request) {
  _error = FindError(request->GetPath().substr(request->BasePath.size()));
  _request = request;
  EngineRequestExecutor::Prepare(std::move(request));
}

void SimulatedErrorExecutor::Execute() {
  if (!_error) return EngineRequestExecutor::Execute();
  Morvent::EventProxy::StartCoroutine(Refuse(shared_from_this()));
}

Engine::Routine SimulatedErrorExecutor::Refuse(std::shared_ptr<EngineRequestExecutor>) {
  co_await Engine::RealSeconds(_error->Delay);
  const std::shared_ptr<Client::Request> request = _request;
  if (!request) co_return;
  Client::TCustomError refusal;
  refusal.Type = Client::TECustomErrorType(_error->Code);
  _refusal = Client::EncodeBody(&refusal);
  _isRefused = true;
  request->IsEngineTimeout = false;
  _refusedListeners.Raise(*request, *this);
}

int32_t SimulatedErrorExecutor::GetResponseCode() const {
  return _error ? Client::ErrorResponse::HTTP_STATUS_CUSTOM_ERROR : EngineRequestExecutor::GetResponseCode();
}

void SimulatedErrorExecutor::Dispose() {
  _request.reset();
  EngineRequestExecutor::Dispose();
}

}  // namespace Quib
