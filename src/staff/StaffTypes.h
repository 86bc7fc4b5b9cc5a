#pragma once

namespace staff {

void RegisterStaffTypes();

}  // namespace staff
