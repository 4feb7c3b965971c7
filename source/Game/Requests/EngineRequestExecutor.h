#pragma once

#include "client/RequestExecutor.h"
#include "engine/net/WebRequest.h"

namespace Quib {

// A request on its way over the network. It keeps itself until it has reported or is disposed of.
class EngineRequestExecutor : public Engine::Object,
                              public Client::IRequestExecutor,
                              public std::enable_shared_from_this<EngineRequestExecutor> {
 public:
  static inline int32_t TransferTimeoutSeconds = 60;

  void AddExecutorDoneListener(DoneListener listener) override { _doneListeners.Add(std::move(listener)); }
  void Prepare(std::shared_ptr<Client::Request> request) override;
  void Execute() override;
  bool IsDone() const override;
  bool IsError() const override;
  int32_t GetResponseCode() const override;
  const Engine::Bytes& GetData() const override;
  void Dispose() override;
  const std::string& ServerTime() const override { return _serverTime; }

 private:
  Engine::Routine Exchange(std::shared_ptr<EngineRequestExecutor> self);
  void Send();
  void ConnectionDone(double elapsed);
  void SetBusy(bool isBusy);

  std::shared_ptr<Client::Request> _request;  // none: disposed of
  std::unique_ptr<Engine::WebRequest> _webRequest;
  Engine::Event<Client::Request&, IRequestExecutor&> _doneListeners;
  std::string _serverTime;
  double _busyThreshold = 0;  // seconds
  bool _isBusy = false;
};

ENUM(ExecutorType, EngineWebRequestExecutor = 0, WebClientExecutor = 1, EditorExecutor = 2, TutorialExecutor = 3);

class EngineRequestExecutorFactory : public Client::IRequestExecutorFactory {
 public:
  explicit EngineRequestExecutorFactory(ExecutorType executorType) : _executorType(executorType) {}
  void SetExecutorType(ExecutorType executorType) { _executorType = executorType; }  // of those made from now on
  std::shared_ptr<Client::IRequestExecutor> CreateExecutor() override;

 private:
  ExecutorType _executorType;
};

}  // namespace Quib
