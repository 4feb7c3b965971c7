#include "source/Common/Util/EngineSystemConsoleRedirector.h"

#include <cstdio>
#include <iostream>

#include "engine/core/Log.h"

namespace Quib {

namespace {
using LogMethod = void (*)(std::string_view message);

// Takes the place of a stream's buffer. What one operation writes is logged at its end; each thread has its own text.
class EngineTextWriter : public std::streambuf {
 public:
  explicit EngineTextWriter(LogMethod logMethod) : _logMethod(logMethod) {}

 protected:
  int_type overflow(int_type c) override {
    if (c != traits_type::eof()) _buffer += char(c);
    return traits_type::not_eof(c);
  }
  std::streamsize xsputn(const char* text, std::streamsize count) override {
    _buffer.append(text, size_t(count));
    return count;
  }
  int sync() override {
    if (std::string text = std::exchange(_buffer, {}); !text.empty()) _logMethod(text);
    return 0;
  }

 private:
  static thread_local std::string _buffer;
  LogMethod _logMethod;
};
thread_local std::string EngineTextWriter::_buffer;

// For those who write by the functions of C.
std::FILE* OpenLogFile(LogMethod logMethod) {
  cookie_io_functions_t functions{};
  functions.write = [](void* logMethod, const char* text, size_t size) {
    reinterpret_cast<LogMethod>(logMethod)({text, size});
    return ssize_t(size);
  };
  std::FILE* file = fopencookie(reinterpret_cast<void*>(logMethod), "w", functions);
  if (file) std::setvbuf(file, nullptr, _IONBF, 0);
  return file;
}

void ReplaceStreams(std::FILE*& file, std::initializer_list<std::ostream*> streams, LogMethod logMethod) {
  std::fflush(file);
  if (std::FILE* log = OpenLogFile(logMethod)) file = log;
  auto* writer = new EngineTextWriter(logMethod);  // for good: the streams are used to the very end
  for (std::ostream* stream : streams) {
    stream->rdbuf(writer);
    stream->setf(std::ios::unitbuf);
  }
}
}  // namespace

void EngineSystemConsoleRedirector::Redirect(EConsoleRedirect redirect) {
  if ((redirect & EConsoleRedirect::Out) != EConsoleRedirect::None) {
    ReplaceStreams(stdout, {&std::cout}, [](std::string_view text) { Engine::Log::Info(text); });
  }
  if ((redirect & EConsoleRedirect::Error) != EConsoleRedirect::None) {
    ReplaceStreams(stderr, {&std::cerr, &std::clog}, [](std::string_view text) { Engine::Log::Error(text); });
  }
}

}  // namespace Quib
