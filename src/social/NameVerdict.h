#pragma once

/// What the server says to a new name: `ERR_CODE` of the reply.
namespace NameVerdict {
enum Verdict : int { accepted = 0, forbiddenWord = 2, tooLong = 3 };
}
