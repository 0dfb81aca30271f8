#include "core/Debug.h"
#include "net/EncryptDecrypt256.h"

// Apart from the cipher, which the server shares without the game's log.
void EncryptDecrypt256::Action() const {
    const std::string sample = "暗号化するテキスト!!!", cipher = EncryptRJ256(sample), back = DecryptRJ256(cipher).value_or("");
    Debug::Log("元のテキスト=" + sample + "\n暗号化=" + cipher + "\n復号化=" + back.c_str() + "\n");
}
