#pragma once

#include "engine/core/Routine.h"
#include "engine/device/Device.h"

namespace Kestrix {

struct PlatformTokenAndSignaturesRequestParameters {
  std::string Method, Url;
  Engine::Bytes Body;
  std::map<std::string, std::string> Headers;
};
struct PlatformTokenAndSignature {
  std::string Token, Signature;
};

// Information about the player from the platform. A platform with its own accounts uses them to sign requests.
struct IPlatformDataApi {
  virtual ~IPlatformDataApi() = default;
  virtual std::string GetUniqueIdentifier() const = 0;
  virtual Engine::Operation<PlatformTokenAndSignature> GetTokenAndSignature(
      const PlatformTokenAndSignaturesRequestParameters& parameters) = 0;
};

struct PlatformDataApi : Engine::Object, IPlatformDataApi {
  std::string GetUniqueIdentifier() const override { return Engine::Device().UniqueId; }
  Engine::Operation<PlatformTokenAndSignature> GetTokenAndSignature(
      const PlatformTokenAndSignaturesRequestParameters&) override {
    Engine::Operation<PlatformTokenAndSignature> none;
    none.Finish({});
    return none;
  }
};

}  // namespace Kestrix
