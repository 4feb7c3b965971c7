#pragma once

#include <map>

#include "client/RequestExecutor.h"

namespace Quib::Client {

class ParsedServiceResponse;

// The address of the game server and the factory for request executors.
class PlatformSetup {
 public:
  PlatformSetup() = default;
  PlatformSetup(std::string basePath, std::shared_ptr<IRequestExecutorFactory> requestExecutorFactory);

  const std::string& BasePath() const { return _basePath; }
  void SetBasePath(std::string basePath);  // removes a trailing "/", since the paths begin with one
  const std::shared_ptr<IRequestExecutorFactory>& RequestExecutorFactory() const { return _requestExecutorFactory; }

  bool CaptureStackTraceMakeRequest = false;  // stores the stack trace of the caller in each request

 private:
  std::shared_ptr<IRequestExecutorFactory> _requestExecutorFactory;
  std::string _basePath;
};

// Sends requests, parses their responses and passes them on. Large responses are parsed on a worker thread.
class PlatformService : public Engine::Object {
 public:
  void Setup(PlatformSetup platformSetup) { _platformSetup = std::move(platformSetup); }
  const PlatformSetup& GetSetup() const { return _platformSetup; }
  // Sends immediately; throws PlatformSetupException before `Setup`.
  void MakeRequest(const std::shared_ptr<Request>& request);

  std::string ServerTime;  // from the last successful response that contained it

 private:
  void RequestInvalidated(Request& request);
  void RequestExecutorDone(Request& request, IRequestExecutor& executor);
  void ParseOnWorker(Request& request);
  void StoreResponse(Request& request, IRequestExecutor& executor, std::shared_ptr<ParsedServiceResponse> parsed);
  void StoreError(Request& request, IRequestExecutor& executor, int32_t code);

  PlatformSetup _platformSetup;
  int64_t _events = 0;  // counts sent requests and received responses
  std::map<const Request*, std::shared_ptr<IRequestExecutor>> _executorMap;  // for the running requests
};

}  // namespace Quib::Client
