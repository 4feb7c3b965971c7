#pragma once

#include "client/RequestExecutor.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"

namespace Quib {

// Answers requests with recorded responses. A few requests are still sent to the server.
class TutorialRequestExecutor : public Engine::Object, public Client::IRequestExecutor {
 public:
  TutorialRequestExecutor();
  ~TutorialRequestExecutor() override;
  void AddExecutorDoneListener(DoneListener listener) override { _doneListeners.Add(std::move(listener)); }
  void Prepare(std::shared_ptr<Client::Request> request) override;
  void Execute() override;
  bool IsDone() const override;
  bool IsError() const override;
  int32_t GetResponseCode() const override;
  const Engine::Bytes& GetData() const override;
  void Dispose() override;
  const std::string& ServerTime() const override;

 private:
  void HandleServerDone(Client::Request& request, IRequestExecutor& executor);
  void NotifyListeners();
  static void UseRecordedAccount(const TutorialRequestLoader& recording);

  Engine::Ref<TutorialRequestManager> _manager;
  std::shared_ptr<Client::IRequestExecutor> _server;
  std::shared_ptr<Client::Request> _request;
  bool _isReplayed = false;
  std::optional<StoredTutorialRequest> _stored;
  Engine::Event<Client::Request&, IRequestExecutor&> _doneListeners;
};

}  // namespace Quib
