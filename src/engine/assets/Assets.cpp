#include "engine/assets/Assets.h"

namespace engine {
struct Assets::Data {};
Assets::Assets(std::filesystem::path contentFolder) : _folder(std::move(contentFolder)) {}
Assets::~Assets() = default;
void Assets::DeliverFinished() {}
void Assets::ReadConfig(std::string_view, const FieldTable&, void*) {}
std::vector<std::unique_ptr<Node>> Assets::BuildScene(const std::string&) { return {}; }
}  // namespace engine
