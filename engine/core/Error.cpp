#include "engine/core/Error.h"

#include <dlfcn.h>
#include <execinfo.h>

#include <cstdlib>

#include "engine/core/Type.h"

namespace Engine {

std::string Error::Text() const {
  std::string text = TypeName(typeid(*this)) + ": " + what();
  if (Inner) text += " <- " + ErrorText(Inner);
  return text;
}

std::string ErrorText(const std::exception_ptr& error) {
  if (!error) return "";
  try {
    std::rethrow_exception(error);
  } catch (const Error& known) { return known.Text(); } catch (const std::exception& other) {
    return TypeName(typeid(other)) + ": " + other.what();
  } catch (...) { return "unknown error"; }
}

std::string StackText() {
  void* frames[32];
  int count = backtrace(frames, 32);
  char** names = backtrace_symbols(frames, count);
  if (!names) return "";
  std::string text;
  for (int i = 1; i < count; ++i) text += std::string(names[i]) + "\n";
  std::free(names);
  return text;
}

std::vector<std::string> StackFunctions() {
  void* frames[64];
  int count = backtrace(frames, 64);
  std::vector<std::string> names;
  for (int i = 1; i < count; ++i) {
    Dl_info found{};
    names.push_back(dladdr(frames[i], &found) && found.dli_sname ? Demangled(found.dli_sname) : "");
  }
  return names;
}

}  // namespace Engine
