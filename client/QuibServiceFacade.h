#pragma once

#include "client/PlatformService.h"
#include "client/PrioritizationQueue.h"
#include "client/ResponseHandlers.h"

namespace Quib::Client {

// How requests go out and their replies come back: all at once and as they come; all at once, but back in the order of
// the queue; one at a time.
ENUM(ERequestQueueMode, Unrestricted = 0, Ordered = 1, Restricted = 2);

// The one way to the game's server. A request waits in the queue until its reply is handed to its caller. That happens
// whenever the queue runs: as a reply arrives, and inside `MakeRequest` and `Resume`, where others may hear of theirs.
// Main thread only.
class QuibServiceFacade : public Engine::Object {
 public:
  using RequestQueue = PrioritizationQueue::RequestQueue;
  NESTED_ENUM(RequestQueueUpdateAction, RequestQueued = 0, RequestDequeuedError = 1, RequestDequeuedSuccess = 2,
              RequestQueueModeChanged = 3);

  void Setup(PlatformSetup platformSetup) { _platformService.Setup(std::move(platformSetup)); }
  // A request that has been delivered may be submitted again.
  void MakeRequest(const std::shared_ptr<Request>& request, RequestQueue requestQueue = RequestQueue::Default,
                   int32_t tag = 0);

  ERequestQueueMode RequestQueueMode() const { return _queueMode; }
  void SetRequestQueueMode(ERequestQueueMode mode);  // holds from the next reply on, also while replies are handed over
  void Suspend() { _suspended = true; }              // replies wait
  void Resume();
  void LookAnew();  // in a callback: what is urgent goes out before the next one that waits
  void Reset();     // drops all requests, whose callers hear no more, and lifts a suspension
  int32_t CountPendingRequestByTag(int32_t tag) const { return _prioritizationQueue.CountPendingRequestByTag(tag); }
  const PrioritizationQueue::ListsByPriority& Queue() const { return _prioritizationQueue.Queue(); }

  // Asked in the order in which they came.
  void RegisterErrorHandler(std::unique_ptr<IErrorHandler> handler);
  void RegisterParsedServiceResponseHandler(std::unique_ptr<IParsedServiceResponseHandler> handler);

  const std::string& GetServerTimeFromService() const { return _platformService.ServerTime; }
  virtual const std::string& AccessToken() const = 0;
  virtual void SetAccessToken(const std::string& accessToken) = 0;

  std::string DataModelVersion, SegmentationVersion;  // every request names those that are known
  // The request is none when the mode has changed.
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
  bool _looksAnew = false;              // ends a pass over the queue before its next request
  bool _suspended = false;              // no pass begins
  bool _isExecutingRequests = false;    // a pass is under way
  bool _waitingExecuteRequest = false;  // a further one is owed
};

}  // namespace Quib::Client
