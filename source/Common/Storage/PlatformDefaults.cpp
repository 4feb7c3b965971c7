#include "source/Common/Storage/PlatformDefaults.h"

#include <filesystem>

#include "engine/files/Files.h"
#include "engine/net/WebRequest.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

void DefaultFile::WriteAllText(const std::string& filePath, std::string_view text, TextEncoding encoding) {
  std::string_view mark = encoding == TextEncoding::Utf8WithMark ? "\xEF\xBB\xBF" : "";
  Engine::Files::Write(filePath, std::string(mark).append(text));
}
bool DefaultFile::Exists(const std::string& filePath) {
  std::error_code unreachable;
  return std::filesystem::is_regular_file(filePath, unreachable);
}
std::string DefaultFile::ReadAllText(const std::string& filePath) { return Engine::Files::ReadText(filePath); }
void DefaultFile::Delete(const std::string& filePath) {
  if (Exists(filePath)) Engine::Files::Delete(filePath);
}
void DefaultFile::Copy(const std::string& fromPath, const std::string& toPath) {
  std::error_code code;
  std::filesystem::copy_file(fromPath, toPath, code);
  if (code) throw Engine::FileError(fromPath + ": " + code.message() + ".", toPath, code);
}
void DefaultFile::WriteAllBytes(const std::string& filePath, const Engine::Bytes& bytes) {
  Engine::Files::Write(filePath, bytes);
}
Engine::Bytes DefaultFile::ReadAllBytes(const std::string& filePath) { return Engine::Files::ReadBytes(filePath); }

bool DefaultDirectory::Exists(const std::string& folderPath) {
  std::error_code unreachable;
  return std::filesystem::is_directory(folderPath, unreachable);
}
void DefaultDirectory::Delete(const std::string& folderPath) { Engine::Files::Delete(folderPath); }
void DefaultDirectory::CreateDirectory(const std::string& folderPath) {
  std::error_code code;
  std::filesystem::create_directories(folderPath, code);
  if (code) throw Engine::FileError(folderPath + ": " + code.message() + ".", folderPath, code);
}

FileLoadOperation DefaultFileIO::LoadFromStreamingAssets(const std::string& filePath) {
  return FileIO::LoadFromStreamingAssets(filePath);
}
FileExistsOperation DefaultFileIO::FileExistsInStreamingAssets(const std::string& filePath) {
  return FileIO::FileExistsInStreamingAssets(filePath);
}

Engine::RoutineHandle DefaultEventProxy::StartRoutine(Engine::Routine routine) {
  return Morvent::EventProxy::StartCoroutine(std::move(routine));
}
void DefaultEventProxy::StopRoutine(const Engine::RoutineHandle& handle) {
  // At the end of the application nothing is left to stop.
  if (Morvent::EventProxy::InstanceExists()) Morvent::EventProxy::StopCoroutine(handle);
}

std::string DefaultJsonManager::ToJson(const Engine::Any& content) { return Engine::Json::Write(content); }
Engine::Any DefaultJsonManager::Parse(std::string_view json) { return Engine::Json::Parse(json); }

std::string DefaultPlatform::GetPlatformName() { return "android"; }

const Engine::Bytes& DefaultDownloadHandler::Data() const { return _request->Reply().Body; }

}  // namespace Quib
