#pragma once

#include <map>

#include "client/RequestExecutor.h"

namespace Quib::Client {

class ParsedServiceResponse;

// Where the game's server is, and what carries requests there.
class PlatformSetup {
 public:
  PlatformSetup() = default;
  PlatformSetup(std::string basePath, std::shared_ptr<IRequestExecutorFactory> requestExecutorFactory);

  const std::string& BasePath() const { return _basePath; }
  void SetBasePath(std::string basePath);  // one "/" at its end is dropped: the paths behind it begin with theirs
  const std::shared_ptr<IRequestExecutorFactory>& RequestExecutorFactory() const { return _requestExecutorFactory; }

  bool CaptureStackTraceMakeRequest = false;  // requests remember who has made them

 private:
  std::shared_ptr<IRequestExecutorFactory> _requestExecutorFactory;
  std::string _basePath;
};

// Sends requests and makes of what comes back the reply that each of them keeps. Large answers are read by a worker.
class PlatformService : public Engine::Object {
 public:
  void Setup(PlatformSetup platformSetup) { _platformSetup = std::move(platformSetup); }
  const PlatformSetup& GetSetup() const { return _platformSetup; }
  void MakeRequest(const std::shared_ptr<Request>& request);  // at once; PlatformSetupException before `Setup`

  std::string ServerTime;  // as the last good answer that named it has told

 private:
  void RequestInvalidated(Request& request);
  void RequestExecutorDone(Request& request, IRequestExecutor& executor);
  void ParseOnWorker(Request& request);
  void StoreAnswer(Request& request, IRequestExecutor& executor, std::shared_ptr<ParsedServiceResponse> parsed);
  void StoreError(Request& request, IRequestExecutor& executor, int32_t code);

  PlatformSetup _platformSetup;
  int64_t _events = 0;                                                       // how often something went out or came
  std::map<const Request*, std::shared_ptr<IRequestExecutor>> _executorMap;  // of the requests on their way
};

}  // namespace Quib::Client
