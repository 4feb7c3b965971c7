#pragma once

#include <functional>
#include <optional>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Kestrix::Identity {

struct GenericResponse {
  bool Success = false;  // not part of the JSON: whether the request succeeded
  RECORD(GenericResponse)
};
struct JwtResponse {
  bool Success = false;
  std::string scope, access_token, id_token, token_type;
  int64_t expires_in = 0;
  std::string refresh_token;
  RECORD(JwtResponse)
};
struct MfaStatusResponse {
  bool Success = false;
  std::string provider, userId;
  bool mfa = false;
  RECORD(MfaStatusResponse)
};

// The publisher's identity service. Responses arrive on the main thread; an invalid one is empty.
struct KestrixIdApi {
  template <class T>
  using Handler = Engine::Callback<void(const std::optional<T>&)>;

  // Sends the verifier as "state", as the service expects.
  static void ExchangeCodeForJwt(const std::string& code, const std::string& redirectUri, const std::string& verifier,
                                 Handler<JwtResponse> handler);
  // Replaces the request to the service if set by the host application.
  static inline std::function<JwtResponse(const std::string& code, const std::string& clientId,
                                          const std::string& redirectUri, const std::string& verifier)>
      CustomCodeExchanger;
  static void GetMfaStatus(const std::string& kestrixJwt, Handler<MfaStatusResponse> handler);
  static void AddMfa(const std::string& kestrixJwt, Handler<GenericResponse> handler);
  static void RemoveMfa(const std::string& kestrixJwt, Handler<GenericResponse> handler);
};

}  // namespace Kestrix::Identity
