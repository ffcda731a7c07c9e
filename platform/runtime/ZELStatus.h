/*
 * Defines the status type, the common codes and the two tests, which look only at the sign.
 */
#pragma once
#include <cstdint>

// The answer of nearly every operation: negative is failure.
using HRESULT = std::int32_t;

inline constexpr HRESULT S_OK = 0;
// Also counts as success; only a comparison tells it from S_OK.
inline constexpr HRESULT S_FALSE = 1;
// The top bit makes the code negative once cast: 0x80004001 becomes -2147467263.
inline constexpr HRESULT E_NOTIMPL = static_cast<HRESULT>(0x80004001u);
inline constexpr HRESULT E_NOINTERFACE = static_cast<HRESULT>(0x80004002u);
inline constexpr HRESULT E_FAIL = static_cast<HRESULT>(0x80004005u);
inline constexpr HRESULT E_INVALIDARG = static_cast<HRESULT>(0x80070057u);

constexpr bool SUCCEEDED(HRESULT status) { return status >= 0; }
constexpr bool FAILED(HRESULT status) { return status < 0; }
