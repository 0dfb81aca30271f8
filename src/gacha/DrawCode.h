#pragma once

/// Why a draw, also one from a box, was refused: `ERR_CODE` of the reply.
namespace DrawCode {
enum Refusal : int {
    misuse = 500,
    unknown = 501,
    over = 502,
    tooPoor = 503,
    cardBoxFull = 504,
    notOffered = 505,
    askAgain = 506,
    limitReached = 507,  // of free draws, or of costumes
    ticketExpired = 900,
};
}
