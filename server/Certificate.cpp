/*
 * Makes a P-256 key and a certificate for localhost that is signed with that same key, and writes
 * the certificate as PEM text. The constructor fills in all fields and extensions before it signs,
 * because the signature covers them; anything changed later would make it invalid.
 */
#include "server/Certificate.h"

#include <openssl/bio.h>
#include <openssl/ec.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>

#include "server/Game.h"

namespace {
void extend(X509* certificate, int kind, const char* value) {
    X509V3_CTX context;
    X509V3_set_ctx_nodb(&context);
    // Issuer and subject are the same certificate, as it signs itself.
    X509V3_set_ctx(&context, certificate, certificate, nullptr, nullptr, 0);
    X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, &context, kind, value);
    X509_add_ext(certificate, extension, -1);
    // X509_add_ext has added a copy, so this one is still ours to free.
    X509_EXTENSION_free(extension);
}
}  // namespace

Certificate::Certificate() : key_(EVP_EC_gen("P-256"), EVP_PKEY_free), certificate_(X509_new(), X509_free) {
    X509* made = certificate_.get();
    // Extensions exist only from version 3 on.
    X509_set_version(made, X509_VERSION_3);
    uint32_t serial = 1;
    RAND_bytes(reinterpret_cast<unsigned char*>(&serial), sizeof serial);
    ASN1_INTEGER_set_uint64(X509_get_serialNumber(made), serial);
    // The device's clock may be set by years while both run.
    ASN1_TIME_set_string_X509(X509_getm_notBefore(made), "19700101000000Z");
    ASN1_TIME_set_string_X509(X509_getm_notAfter(made), "99991231235959Z");
    X509_set_pubkey(made, key_.get());
    X509_NAME* name = X509_get_subject_name(made);
    const Text run = secretText(8);  // a client that trusts those of earlier runs too tells them apart by their names
    X509_NAME_add_entry_by_txt(name, "OU", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(run.c_str()), -1, -1, 0);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
    // The name points into the certificate, so the subject is complete by now. Copied before both
    // entries were added, the issuer would differ from it and the certificate would no longer
    // count as its own issuer.
    X509_set_issuer_name(made, name);
    extend(made, NID_basic_constraints, "critical,CA:TRUE");
    extend(made, NID_subject_alt_name, "DNS:localhost,IP:127.0.0.1");
    X509_sign(made, key_.get(), EVP_sha256());
}

Text Certificate::pem() const {
    std::unique_ptr<BIO, decltype(&BIO_free)> memory(BIO_new(BIO_s_mem()), BIO_free);
    PEM_write_bio_X509(memory.get(), certificate_.get());
    char* text = nullptr;
    const long size = BIO_get_mem_data(memory.get(), &text);
    // The text belongs to the memory BIO, so it is copied before that is freed.
    return std::string(text, size);
}
