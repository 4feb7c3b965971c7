#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>

#include "client/CallRules.h"
#include "client/ServiceResponse.h"
#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Quib::Client {

ENUM(ERequestState, AwaitingRequest, AwaitingResponse, Error, Success);

// A call to the game server: its data, its state and finally the response. The queue and the caller share it, so it
// can't be copied.
class Request : public Engine::Object, public std::enable_shared_from_this<Request> {
 public:
  static constexpr int32_t Timeout = 300000000;  // milliseconds, for the whole call
  static constexpr float TempForcedTimeout = 0;  // in seconds; 0: the transport's default
  template <class Reply>
  using Hook = Engine::Callback<void(const std::shared_ptr<const Reply>&, Request&)>;

  Request(std::string method, std::string path, Engine::Any context);
  Request(const Request&) = delete;
  ~Request() override;

  const std::string& GetMethod() const { return _method; }
  std::string GetPath() const { return BasePath + _path; }
  int32_t Hash() const;  // constant for the request's whole life; doesn't include the headers
  virtual Engine::Bytes GetRequestBuffer() const { return {}; }

  // Drops the response and aborts the transfer, so that the request can be sent again.
  void Invalidate();
  void SetRequestInvalidatedHandler(Engine::Callback<void(Request&)> handler);

  // ---- The path of a response. 1. PlatformService passes it on when it arrives.
  void HandleParsedServiceResponse(const std::shared_ptr<const Client::ParsedServiceResponse>& parsed);
  void HandleErrorResponse(const std::shared_ptr<const Client::ErrorResponse>& error);
  // 2. The queue stores it in the request.
  void SetParsedServiceResponseHandler(Hook<Client::ParsedServiceResponse> handler) {
    _parsedServiceResponseHandler = std::move(handler);
  }
  void SetErrorHandler(Hook<Client::ErrorResponse> handler) { _errorResponseHandler = std::move(handler); }
  // 3. The queue delivers it when it is the request's turn.
  void HandleSuccessCallback();
  void HandleErrorCallback();
  // 4. The handler passes it to the caller or sends the request again.
  void SetSuccessCallbackHandler(Hook<Client::ParsedServiceResponse> handler) {
    _successCallbackHandler = std::move(handler);
  }
  void SetErrorCallbackHandler(Hook<Client::ErrorResponse> handler) { _errorCallbackHandler = std::move(handler); }

  // Parses a response of this type; throws for invalid data like ThriftConvert. It doesn't use the request, so it can
  // run on any thread.
  using ResponseParser = std::shared_ptr<Client::ParsedServiceResponse> (*)(std::span<const uint8_t> bytes);
  virtual ResponseParser GetResponseParser() const = 0;
  std::shared_ptr<Client::ParsedServiceResponse> ParseResponseWrapper(std::span<const uint8_t> bytes) const;
  static std::shared_ptr<const TCustomError> ParseError(std::span<const uint8_t> bytes);

  // The callbacks that the caller has passed.
  void OnErrorCallback(const Client::ErrorResponse& error) const { ErrorCallback(error); }
  virtual void OnParsedServiceResponseCallback(const Client::ParsedServiceResponse& parsed) const = 0;
  virtual void OnResponseCallback(const std::shared_ptr<const TBase>& response) const = 0;

  std::string MakeRequestStackTrace;  // of the caller, if enabled in the setup
  int32_t Tag = 0;                    // groups the requests of one caller
  std::string BasePath;
  bool IsEngineTimeout = false;  // the transport has failed
  std::map<std::string, std::string> Headers;
  void SetHeader(const std::string& name, const std::string& value);
  Engine::Any Context;  // set by the caller and copied to each response
  ERequestState RequestState = ERequestState::AwaitingRequest;
  ERequestState RequestStateDebug() const { return RequestState; }
  bool HasDataModelError = false;               // the server's catalogue is newer than the client's
  bool HadOtherDataModelErrorsInQueue = false;  // another request failed for that reason while this one was waiting
  int64_t SentAt = 0;                           // see ParsedServiceResponse
  int32_t SubmissionCounter = 0;                // number of attempts that have succeeded or failed so far
  bool HadNoResponse = false;                   // since the last successful response, an attempt got no response
  CallRules Rules;                              // set by the caller
  std::shared_ptr<const Client::ParsedServiceResponse> ParsedResponse;
  std::shared_ptr<const Client::ErrorResponse> ErrorResponse;
  Engine::Callback<void(const Client::ErrorResponse&)> ErrorCallback;

 private:
  std::string _method, _path;
  Engine::Callback<void(Request&)> _requestInvalidated;
  Hook<Client::ErrorResponse> _errorResponseHandler, _errorCallbackHandler;
  Hook<Client::ParsedServiceResponse> _parsedServiceResponseHandler, _successCallbackHandler;
};

// A request with a response of type TR. All callbacks are optional. TBase means no response data: ResponseCallback gets
// null.
template <class TR>
class TypedRequest : public Request {
 public:
  using Response = TR;
  using ErrorHandler = Engine::Callback<void(const Client::ErrorResponse&)>;
  using ResponseHandler = Engine::Callback<void(const std::shared_ptr<const TR>&)>;
  using ParsedServiceResponseHandler = Engine::Callback<void(const TypedParsedServiceResponse<TR>&)>;

  TypedRequest(std::string method, std::string path, ErrorHandler errorCallback, ResponseHandler responseCallback,
               ParsedServiceResponseHandler parsedServiceResponseCallback, Engine::Any context)
      : Request(std::move(method), std::move(path), std::move(context)),
        ResponseCallback(std::move(responseCallback)),
        ParsedServiceResponseCallback(std::move(parsedServiceResponseCallback)) {
    ErrorCallback = std::move(errorCallback);
  }

  ResponseParser GetResponseParser() const override {
    return [](std::span<const uint8_t> bytes) -> std::shared_ptr<Client::ParsedServiceResponse> {
      return std::make_shared<TypedParsedServiceResponse<TR>>(bytes);
    };
  }
  void OnParsedServiceResponseCallback(const Client::ParsedServiceResponse& parsed) const override {
    ParsedServiceResponseCallback(dynamic_cast<const TypedParsedServiceResponse<TR>&>(parsed));
  }
  void OnResponseCallback(const std::shared_ptr<const TBase>& response) const override {
    ResponseCallback(std::static_pointer_cast<const TR>(response));
  }

  ResponseHandler ResponseCallback;                            // receives only the response data
  ParsedServiceResponseHandler ParsedServiceResponseCallback;  // also receives what the call has changed for the player
};

// A request that sends a T, or an empty body if `data` is null. TBase allows any record.
template <class T, class TR>
class DataRequest : public TypedRequest<TR> {
 public:
  using SentRecord = T;

  DataRequest(std::string method, std::string path, std::shared_ptr<const T> data,
              typename TypedRequest<TR>::ErrorHandler errorCallback,
              typename TypedRequest<TR>::ResponseHandler responseCallback,
              typename TypedRequest<TR>::ParsedServiceResponseHandler parsedServiceResponseCallback,
              Engine::Any context = {})
      : TypedRequest<TR>(std::move(method), std::move(path), std::move(errorCallback), std::move(responseCallback),
                         std::move(parsedServiceResponseCallback), std::move(context)),
        Data(std::move(data)) {}

  Engine::Bytes GetRequestBuffer() const override { return EncodeBody(Data.get()); }

  std::shared_ptr<const T> Data;
};
Engine::Bytes EncodeBody(const TBase* data);

// A request on behalf of the player, with an access token.
struct IAuthenticatedDataRequest {
  virtual ~IAuthenticatedDataRequest() = default;
  virtual void SetAccessToken(const std::string& accessToken) = 0;
};

template <class T, class TR>
class AuthenticatedDataRequest : public DataRequest<T, TR>, public IAuthenticatedDataRequest {
 public:
  using DataRequest<T, TR>::DataRequest;

  void SetAccessToken(const std::string& accessToken) override { this->SetHeader("accessToken", accessToken); }
};

}  // namespace Quib::Client
