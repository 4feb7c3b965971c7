#pragma once

#include "client/PlatformService.h"
#include "client/PrioritizationQueue.h"
#include "client/ResponseHandlers.h"

namespace Quib::Client {

// Unrestricted: all requests are sent at once, and responses are delivered as they arrive. Ordered: all are sent at
// once, but responses are delivered in the order of the queue. Restricted: one request at a time.
ENUM(ERequestQueueMode, Unrestricted = 0, Ordered = 1, Restricted = 2);

// The queue of all requests to the game server. A request stays in the queue until its response is delivered to the
// caller. Responses are delivered when one arrives, and also within `MakeRequest` and `Resume`, which may call the
// callbacks of other requests. Main thread only.
class QuibServiceFacade : public Engine::Object {
 public:
  using RequestQueue = PrioritizationQueue::RequestQueue;
  NESTED_ENUM(RequestQueueUpdateAction, RequestQueued = 0, RequestDequeuedError = 1, RequestDequeuedSuccess = 2,
              RequestQueueModeChanged = 3);

  void Setup(PlatformSetup platformSetup) { _platformService.Setup(std::move(platformSetup)); }
  // The same request may be submitted again, but not while it is in the queue.
  void MakeRequest(const std::shared_ptr<Request>& request, RequestQueue requestQueue = RequestQueue::Default,
                   int32_t tag = 0);

  ERequestQueueMode RequestQueueMode() const { return _queueMode; }
  void SetRequestQueueMode(ERequestQueueMode mode);  // applies from the next request or response, in a callback at once
  void Suspend() { _suspended = true; }              // sends and delivers nothing until Resume
  void Resume();
  void RestartPass();  // in a callback: sends a new urgent request before those that are waiting
  void Reset();        // removes all requests without notifying their callers, and ends a suspension
  int32_t CountPendingRequestByTag(int32_t tag) const { return _prioritizationQueue.CountPendingRequestByTag(tag); }
  const PrioritizationQueue::ListsByPriority& Queue() const { return _prioritizationQueue.Queue(); }

  // Error handlers are tried in the order of registration.
  void RegisterErrorHandler(std::unique_ptr<IErrorHandler> handler);
  void RegisterParsedServiceResponseHandler(std::unique_ptr<IParsedServiceResponseHandler> handler);

  const std::string& GetServerTimeFromService() const { return _platformService.ServerTime; }
  virtual const std::string& AccessToken() const = 0;
  virtual void SetAccessToken(const std::string& accessToken) = 0;

  std::string DataModelVersion, SegmentationVersion;  // sent with every request if known
  // The request is empty if the mode has changed.
  Engine::Event<Engine::Ref<Request>, ERequestQueueMode, RequestQueueUpdateAction> OnRequestQueueUpdated;

 protected:
  QuibServiceFacade() = default;
  void RegisterResponseHandler(std::unique_ptr<IResponseHandler> handler);

 private:
  using RequestList = PrioritizationQueue::RequestList;

  void StoreError(const std::shared_ptr<const ErrorResponse>& error, Request& request);
  void StoreResponse(const std::shared_ptr<const ParsedServiceResponse>& parsed, Request& request);

  void ExecuteRequests();
  void HandleRequests(const RequestList& requests);
  void HandleUnrestrictedRequests(const RequestList& requests);
  void HandleOrderedRequests(const RequestList& requests);
  bool HandleOrderedDataModelError(const RequestList& requests);
  void HandleRestrictedRequests(const RequestList& requests);

  void SendWaiting(const RequestList& requests);
  void Send(const std::shared_ptr<Request>& request);
  void SetHeaders(Request& request) const;
  void Deliver(Request& request);
  void DeliverError(const std::shared_ptr<const ErrorResponse>& error, Request& request);
  void DeliverResponse(const std::shared_ptr<const ParsedServiceResponse>& parsed, Request& request);

  PrioritizationQueue _prioritizationQueue;
  PlatformService _platformService;
  std::vector<std::unique_ptr<IErrorHandler>> _errorHandlerList;
  std::vector<std::unique_ptr<IParsedServiceResponseHandler>> _parsedServiceResponseHandlerList;
  std::map<const RecordTable*, std::vector<std::unique_ptr<IResponseHandler>>> _responseHandlerMap;
  ERequestQueueMode _queueMode = ERequestQueueMode::Unrestricted;
  bool _shouldRestartPass = false;      // ends a pass over the queue before its next request
  bool _suspended = false;              // no pass is started
  bool _isExecutingRequests = false;    // a pass is running
  bool _waitingExecuteRequest = false;  // another pass has to follow
};

}  // namespace Quib::Client
