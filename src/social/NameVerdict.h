#pragma once

/// What the server says to a new name: `ERR_CODE` of the reply.
namespace NameVerdict {
enum Verdict : int { accepted, forbiddenWord = 2, tooLong };
}
