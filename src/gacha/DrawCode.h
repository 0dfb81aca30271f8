#pragma once

/// Why a draw, also one from a box, was refused: `ERR_CODE` of the reply.
namespace DrawCode {
enum Refusal : int {
    misuse = 500,
    unknown,
    over,
    tooPoor,
    cardBoxFull,
    notOffered,
    askAgain,
    limitReached,  // of free draws, or of costumes
    ticketExpired = 900,
};
}
