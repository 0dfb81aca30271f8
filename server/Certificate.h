#pragma once
#include <openssl/x509.h>

#include <memory>

#include "engine/base/Text.h"

/// A key and the certificate that it signs for itself, made anew at each start. It holds for this machine alone; clients have to
/// be told to trust it.
class Certificate {
public:
    Certificate();

    X509* certificate() const { return certificate_.get(); }
    EVP_PKEY* key() const { return key_.get(); }
    Text pem() const;  // without the key

private:
    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key_;
    std::unique_ptr<X509, decltype(&X509_free)> certificate_;
};
