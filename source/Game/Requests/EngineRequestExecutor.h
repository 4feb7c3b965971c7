#pragma once

#include "client/RequestExecutor.h"
#include "engine/net/WebRequest.h"

namespace Quib {

// Sends a request over the network. Keeps itself alive until it has reported the result or is disposed of.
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

 protected:
  virtual std::string MethodOf(const Client::Request& request) const;
  // True if the reply is treated as if the server had not been reached.
  virtual bool IsLost() const;
  virtual bool IsSilent() const;  // no part of the response has arrived yet
  double SilenceLimit() const;    // seconds without data after which the request counts as failed

 private:
  Engine::Routine Exchange(std::shared_ptr<EngineRequestExecutor> self);
  void Send();
  void ConnectionDone(double elapsed);
  void SetBusy(bool isBusy);

  std::shared_ptr<Client::Request> _request;  // null after Dispose
  std::unique_ptr<Engine::WebRequest> _webRequest;
  Engine::Event<Client::Request&, IRequestExecutor&> _doneListeners;
  std::string _serverTime;
  double _busyThreshold = 0;  // seconds
  bool _isBusy = false;
};

// Always sends a POST, and passes every HTTP status on to the caller.
class HttpWebClientExecutor : public EngineRequestExecutor {
 public:
  bool IsError() const override { return IsDone() && GetResponseCode() != 200; }
  int32_t GetResponseCode() const override;

 protected:
  std::string MethodOf(const Client::Request&) const override { return "POST"; }
  bool IsLost() const override { return false; }
};

ENUM(ExecutorType, EngineWebRequestExecutor = 0, WebClientExecutor = 1, EditorExecutor = 2, TutorialExecutor = 3);

// Creates the executors. A feature registers an executor of its own like this:
//   static const EngineRequestExecutorFactory::Entry<TutorialRequestExecutor> _entry(ExecutorType::TutorialExecutor);
class EngineRequestExecutorFactory : public Client::IRequestExecutorFactory {
 public:
  template <std::derived_from<Client::IRequestExecutor> T>
  struct Entry {
    explicit Entry(ExecutorType type) {
      Makers()[type] = []() -> std::shared_ptr<Client::IRequestExecutor> { return std::make_shared<T>(); };
    }
  };

  explicit EngineRequestExecutorFactory(ExecutorType executorType) : _executorType(executorType) {}
  // Applies to executors that are created from now on.
  void SetExecutorType(ExecutorType executorType) { _executorType = executorType; }
  std::shared_ptr<Client::IRequestExecutor> CreateExecutor() override;

 private:
  using Maker = std::shared_ptr<Client::IRequestExecutor> (*)();
  static std::map<ExecutorType, Maker>& Makers();

  ExecutorType _executorType;
};

}  // namespace Quib
