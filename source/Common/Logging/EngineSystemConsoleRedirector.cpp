#include "source/Common/Logging/EngineSystemConsoleRedirector.h"

#include <cstdio>
#include <iostream>

#include "engine/core/Log.h"

namespace Quib {

namespace {
using LogMethod = void (*)(std::string_view message);

// Replaces the buffer of a stream. The output of one operation is logged when it ends. Each thread has its own text.
class EngineTextWriter : public std::streambuf {
 public:
  explicit EngineTextWriter(LogMethod logMethod) : _logMethod(logMethod) {}
  std::FILE* const File = OpenFile();  // for code that writes with C functions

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
  std::FILE* OpenFile() {
    cookie_io_functions_t functions{};
    functions.write = [](void* writer, const char* text, size_t size) {
      static_cast<EngineTextWriter*>(writer)->_logMethod({text, size});
      return ssize_t(size);
    };
    std::FILE* file = fopencookie(this, "w", functions);
    if (file) std::setvbuf(file, nullptr, _IONBF, 0);
    return file;
  }

  static thread_local std::string _buffer;
  LogMethod _logMethod;
};
thread_local std::string EngineTextWriter::_buffer;

void ReplaceStreams(std::FILE*& file, std::initializer_list<std::ostream*> streams, EngineTextWriter& writer) {
  std::fflush(file);
  if (writer.File) file = writer.File;
  for (std::ostream* stream : streams) {
    stream->rdbuf(&writer);
    stream->setf(std::ios::unitbuf);
  }
}
}  // namespace

void EngineSystemConsoleRedirector::Redirect(EConsoleRedirect redirect) {
  // The writers are never destroyed: the streams are written to until the very end.
  static auto& out = *new EngineTextWriter([](std::string_view text) { Engine::Log::Info(text); });
  static auto& error = *new EngineTextWriter([](std::string_view text) { Engine::Log::Error(text); });
  if ((redirect & EConsoleRedirect::Out) != EConsoleRedirect::None) ReplaceStreams(stdout, {&std::cout}, out);
  if ((redirect & EConsoleRedirect::Error) != EConsoleRedirect::None) {
    ReplaceStreams(stderr, {&std::cerr, &std::clog}, error);
  }
}

}  // namespace Quib
