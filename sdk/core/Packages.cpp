#include "sdk/core/Packages.h"

#include <algorithm>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Json.h"
#include "engine/core/Time.h"

namespace Kestrix {
namespace {

std::vector<Packages::Setup>& Setups() {
  static std::vector<Packages::Setup> setups;
  return setups;
}

void Run(void (*Packages::Setup::*step)()) {
  for (const Packages::Setup& setup : Setups()) {
    if (!(setup.*step)) continue;
    Engine::FrameClock::Guard("The SDK's package " + std::string(setup.ShortName) + " did not start", setup.*step);
  }
}

}  // namespace

// Packages with equal priorities are sorted by name, so that the order doesn't depend on the linker.
void Packages::Add(const Setup& setup) {
  auto order = [](const Setup& a, const Setup& b) {
    return std::tie(a.Priority, a.ShortName) < std::tie(b.Priority, b.ShortName);
  };
  Setups().insert(std::ranges::upper_bound(Setups(), setup, order), setup);
}

void Packages::Register() { Run(&Setup::Register); }

void Packages::Start() {
  Run(&Setup::Init);
  Run(&Setup::AfterInit);
}

std::string Packages::GetPackages() {
  Engine::ValueMap versions;
  for (const Setup& setup : Setups()) versions[std::string(setup.ShortName)] = setup.Version;
  return Engine::Json::Write(versions);
}

std::string Packages::VersionOf(std::string_view shortName) {
  auto found = std::ranges::find(Setups(), shortName, &Setup::ShortName);
  return found == Setups().end() ? "" : std::string(found->Version);
}

}  // namespace Kestrix
