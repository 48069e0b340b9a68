#pragma once

namespace standin {

class Role;

/// Whether the role sits in a flower carriage.
bool isRiding(const Role& role);

}  // namespace standin
