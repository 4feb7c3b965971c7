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

// What the platform knows of who plays. A platform with accounts of its own signs requests with them.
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
