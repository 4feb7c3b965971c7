#pragma once

#include "source/Common/Errors/DebugErrorHandling.h"
#include "source/Game/Requests/EngineRequestExecutor.h"

namespace Quib {

// Refuses the requests for which developers have chosen an error, as the server would. All others are sent.
class SimulatedErrorExecutor : public EngineRequestExecutor {
 public:
  void AddExecutorDoneListener(DoneListener listener) override;
  void Prepare(std::shared_ptr<Client::Request> request) override;
  void Execute() override;
  bool IsDone() const override { return _error ? _isRefused : EngineRequestExecutor::IsDone(); }
  bool IsError() const override { return _error ? _isRefused : EngineRequestExecutor::IsError(); }
  int32_t GetResponseCode() const override;
  const Engine::Bytes& GetData() const override { return _error ? _refusal : EngineRequestExecutor::GetData(); }
  void Dispose() override;

 private:
  Engine::Routine Refuse(std::shared_ptr<EngineRequestExecutor> self);

  std::shared_ptr<Client::Request> _request;  // null: already disposed of
  std::optional<ErrorHandlingData> _error;
  Engine::Bytes _refusal;
  bool _isRefused = false;
  Engine::Event<Client::Request&, IRequestExecutor&> _refusedListeners;
};

}  // namespace Quib
