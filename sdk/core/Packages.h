#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Kestrix {

// The modules of the SDK. Each registers itself in its own .cpp file:
//   static const Packages::Entry<AnalyticsPackage> _entry(20, "com.kestrix.sdk.analytics", "analytics", "2.6.1");
// Its class may have three functions: `Register` runs before any module starts, `Init` starts it (lower priorities
// first), and `AfterInit` runs when all modules have started.
struct Packages {
  struct Setup {
    int32_t Priority;
    std::string_view Bundle, ShortName, Version;
    void (*Register)() = nullptr;
    void (*Init)() = nullptr;
    void (*AfterInit)() = nullptr;
  };
  template <class Package = void>
  struct Entry {
    Entry(int32_t priority, std::string_view bundle, std::string_view shortName, std::string_view version) {
      Setup setup{priority, bundle, shortName, version};
      if constexpr (requires { &Package::Register; }) setup.Register = &Package::Register;
      if constexpr (requires { &Package::Init; }) setup.Init = &Package::Init;
      if constexpr (requires { &Package::AfterInit; }) setup.AfterInit = &Package::AfterInit;
      Add(setup);
    }
  };

  static void Register();
  static void Start();
  static std::string GetPackages();                          // {"core":"6.4.0",…} in the order of their start
  static std::string VersionOf(std::string_view shortName);  // "" if there is none

 private:
  static void Add(const Setup& setup);
};

}  // namespace Kestrix
