#pragma once

#include <memory>

#include "engine/core/Json.h"
#include "engine/core/Routine.h"
#include "source/Common/Storage/FileIO.h"

namespace Engine {
struct WebRequest;
}

// The functions of the platform that installing content needs. Classes that use one take it in their constructor;
// without one they create the default. A test can pass a full disk or another platform.
namespace Quib {

enum class TextEncoding { Utf8, Utf8WithMark };  // both are read alike

struct IFile {
  virtual ~IFile() = default;
  virtual void WriteAllText(const std::string& filePath, std::string_view text,
                            TextEncoding encoding = TextEncoding::Utf8) = 0;
  virtual bool Exists(const std::string& filePath) = 0;
  virtual std::string ReadAllText(const std::string& filePath) = 0;
  virtual void Delete(const std::string& filePath) = 0;                           // does nothing if it doesn't exist
  virtual void Copy(const std::string& fromPath, const std::string& toPath) = 0;  // never overwrites a file
  virtual void WriteAllBytes(const std::string& filePath, const Engine::Bytes& bytes) = 0;
  virtual Engine::Bytes ReadAllBytes(const std::string& filePath) = 0;
};
struct DefaultFile : IFile {  // a written file replaces the old one as a whole
  void WriteAllText(const std::string& filePath, std::string_view text, TextEncoding encoding) override;
  bool Exists(const std::string& filePath) override;
  std::string ReadAllText(const std::string& filePath) override;
  void Delete(const std::string& filePath) override;
  void Copy(const std::string& fromPath, const std::string& toPath) override;
  void WriteAllBytes(const std::string& filePath, const Engine::Bytes& bytes) override;
  Engine::Bytes ReadAllBytes(const std::string& filePath) override;
};

struct IDirectory {
  virtual ~IDirectory() = default;
  virtual bool Exists(const std::string& folderPath) = 0;
  virtual void Delete(const std::string& folderPath) = 0;           // with all its contents
  virtual void CreateDirectory(const std::string& folderPath) = 0;  // and its missing parents
};
struct DefaultDirectory : IDirectory {
  bool Exists(const std::string& folderPath) override;
  void Delete(const std::string& folderPath) override;
  void CreateDirectory(const std::string& folderPath) override;
};

struct IFileIO {
  virtual ~IFileIO() = default;
  virtual FileLoadOperation LoadFromStreamingAssets(const std::string& filePath) = 0;
  virtual FileExistsOperation FileExistsInStreamingAssets(const std::string& filePath) = 0;
};
struct DefaultFileIO : IFileIO {
  FileLoadOperation LoadFromStreamingAssets(const std::string& filePath) override;
  FileExistsOperation FileExistsInStreamingAssets(const std::string& filePath) override;
};

struct IEventProxy {
  virtual ~IEventProxy() = default;
  virtual Engine::RoutineHandle StartRoutine(Engine::Routine routine) = 0;
  virtual void StopRoutine(const Engine::RoutineHandle& handle) = 0;
};
struct DefaultEventProxy : IEventProxy {
  Engine::RoutineHandle StartRoutine(Engine::Routine routine) override;
  void StopRoutine(const Engine::RoutineHandle& handle) override;
};

struct IJsonManager {
  virtual ~IJsonManager() = default;
  virtual std::string ToJson(const Engine::Any& content) = 0;
  template <class T>
  T FromJson(std::string_view json) {
    return Engine::FromAny<T>(Parse(json));
  }

 protected:
  virtual Engine::Any Parse(std::string_view json) = 0;
};
struct DefaultJsonManager : IJsonManager {
  std::string ToJson(const Engine::Any& content) override;

 protected:
  Engine::Any Parse(std::string_view json) override;
};

struct IPlatform {
  virtual ~IPlatform() = default;
  virtual std::string GetPlatformName() = 0;  // part of the addresses of content
};
struct DefaultPlatform : IPlatform {
  std::string GetPlatformName() override;
};

struct IDownloadHandler {
  virtual ~IDownloadHandler() = default;
  virtual const Engine::Bytes& Data() const = 0;
};
class DefaultDownloadHandler : public IDownloadHandler {
 public:
  explicit DefaultDownloadHandler(Engine::Ref<Engine::WebRequest> request) : _request(std::move(request)) {}
  const Engine::Bytes& Data() const override;

 private:
  Engine::Ref<Engine::WebRequest> _request;
};

// Returns the given object, or else a new default.
template <class Default, class Interface>
std::shared_ptr<Interface> OrDefault(std::shared_ptr<Interface> given) {
  return given ? std::move(given) : std::make_shared<Default>();
}

}  // namespace Quib
