#pragma once

#include <set>
#include <string>
#include <vector>

#include "app/samples/server/SampleServer.h"

namespace Quib {

// What a server that tells his game less than it should leaves out:
//   field TQuest.Id            wherever the field occurs in its answers
//   entry TCrate crate_wood    of the catalogue
//   bundle /bundles/VERSION/…  which can't be had
// The server itself keeps all of it.
struct Holes {
  static void Make(Samples::SampleServer& server, const std::vector<std::string>& holes);
  static void Fill(Samples::SampleServer& server);  // it tells everything again

  // What there is to leave out in the answers from now on. Later ones say only what earlier ones have not.
  static void Listen(Samples::SampleServer& server);
  static std::set<std::string> Heard(Samples::SampleServer& server);
};

}  // namespace Quib
