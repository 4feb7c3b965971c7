#include "sdk/identity/KestrixIdApi.h"

#include "engine/core/Json.h"
#include "engine/net/WebRequest.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/identity/HttpParser.h"
#include "sdk/identity/KestrixId.h"

namespace Kestrix::Identity {

DESCRIBE(GenericResponse, void);
DESCRIBE(JwtResponse, void, scope, access_token, id_token, token_type, expires_in, refresh_token);
DESCRIBE(MfaStatusResponse, void, provider, userId, mfa);

using Engine::Severity;

namespace {
struct IdentityCall {
  std::string Name, Method, Route, Jwt = {};
  QueryMembers Members = {};
};

std::string AddressOf(IdentityCall call) {
  const KestrixIdConfig& config = KestrixIdConfig::Current();
  auto add = [&](const std::string& name, const std::string& value) {
    if (!value.empty()) call.Members[name] = value;
  };
  if (const auto& host = KestrixId::Analytics()) {
    add("halvorDeviceId", host->DeviceToken());
    add("halvorUserId", host->GameUserId());
  }
  add("halvorApiKey", config._halvorApiKey);
  std::string endpoint = config._apiEndpoint;
  if (endpoint.ends_with('/')) endpoint.pop_back();
  return endpoint + "/identity/v1/" + call.Route + HttpParser::QueryString(call.Members);
}

bool HasSucceeded(const IdentityCall& call, const std::string& address, const Engine::WebReply& reply) {
  std::string where = HttpParser::WithoutQuery(address);
  KestrixIdLog::Verbose("Received status code " + std::to_string(reply.Status) + " for " + where);
  const bool isWhole =  // an interrupted response has a status, too
      reply.Result == Engine::WebResult::Success || reply.Result == Engine::WebResult::ProtocolError;
  if (!isWhole) {
    KestrixIdLog::Write(Severity::Error, call.Name + " failed due to a network problem: " + reply.Error);
  } else if (reply.Status < 200 || reply.Status > 299) {
    KestrixIdLog::Write(Severity::Warning, call.Name + " to " + where + " failed with HTTP status code " +
                                               std::to_string(reply.Status) + ": " + reply.Error);
  } else {
    return true;
  }
  return false;
}

template <class T>
std::optional<T> Read(const IdentityCall& call, const Engine::WebReply& reply) {
  T response;
  if (reply.Body.empty()) {
    KestrixIdLog::Verbose(call.Name + " had an empty response body");
  } else {
    try {
      response = Engine::Json::Read<T>(reply.Text());
    } catch (const std::exception&) {  // the exception's text isn't logged, since it may contain a token
      KestrixIdLog::Write(Severity::Error, call.Name + " failed because we couldn't deserialize the response");
      return std::nullopt;
    }
  }
  response.Success = true;
  return response;
}

template <class T>
Engine::Routine Run(IdentityCall call, KestrixIdApi::Handler<T> handler) {
  Engine::WebRequest request(call.Method, AddressOf(call));
  request.FollowsRedirections = false;
  request.StallSeconds = PublisherConfig::GetConfig().StallSeconds;
  request.Headers["Accept"] = "application/json";
  if (!call.Jwt.empty()) request.Headers["Authorization"] = "Bearer " + call.Jwt;
  const Engine::WebReply reply = co_await request.Send();
  const std::optional<T> response = HasSucceeded(call, request.Url, reply) ? Read<T>(call, reply) : T();
  if (!response) KestrixIdLog::Write(Severity::Warning, "Aborting because response was null");
  handler(response);
}

template <class T>
void StartCall(IdentityCall call, KestrixIdApi::Handler<T> handler) {
  Engine::Routines::Start(Run<T>(std::move(call), std::move(handler)));
}
}  // namespace

void KestrixIdApi::ExchangeCodeForJwt(const std::string& code, const std::string& redirectUri,
                                      const std::string& verifier, Handler<JwtResponse> handler) {
  if (CustomCodeExchanger) {
    return handler(CustomCodeExchanger(code, KestrixIdConfig::Current()._clientId, redirectUri, verifier));
  }
  StartCall<JwtResponse>({.Name = "Request to get JWT",
                          .Method = "GET",
                          .Route = "auth/OKTA/authorize",
                          .Members = {{"code", code}, {"redirectUri", redirectUri}, {"state", verifier}}},
                         std::move(handler));
}

void KestrixIdApi::GetMfaStatus(const std::string& kestrixJwt, Handler<MfaStatusResponse> handler) {
  StartCall<MfaStatusResponse>({"Request to get MFA status", "GET", "users/OKTA/mfa", kestrixJwt}, std::move(handler));
}
void KestrixIdApi::AddMfa(const std::string& kestrixJwt, Handler<GenericResponse> handler) {
  StartCall<GenericResponse>({"Request to add MFA", "PUT", "users/OKTA/mfa", kestrixJwt}, std::move(handler));
}
void KestrixIdApi::RemoveMfa(const std::string& kestrixJwt, Handler<GenericResponse> handler) {
  StartCall<GenericResponse>({"Request to remove MFA", "DELETE", "users/OKTA/mfa", kestrixJwt}, std::move(handler));
}

}  // namespace Kestrix::Identity
