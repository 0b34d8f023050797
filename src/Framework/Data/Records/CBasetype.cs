/*
 * Numbers the base types and finds their names by using the number as an index into two arrays.
 * The enum and both arrays must therefore keep the same order: en_DATATYPE_UINT8 is 4, which gives
 * "byte" and "uint8".
 */
namespace basetools.DataCenterLite;

public enum EN_DATATYPE_ID
{
    en_DATATYPE_MIN = 0,
    en_DATATYPE_INT8 = 0,
    en_DATATYPE_INT16,
    en_DATATYPE_INT32,
    en_DATATYPE_INT64,
    en_DATATYPE_UINT8,
    en_DATATYPE_UINT16,
    en_DATATYPE_UINT32,
    en_DATATYPE_UINT64,
    en_DATATYPE_FLOAT,
    en_DATATYPE_DOUBLE,
    en_DATATYPE_DATA,
    en_DATATYPE_STRING,

    /// <summary>No base type.</summary>
    en_DATATYPE_MAX,
}

/// <summary>How the base types are called: in C#, and in the description of a set.</summary>
[NotPatchable]
public static class CBasetype
{
    private static readonly string[] arrCSTypeName =
        ["sbyte", "short", "int", "long", "byte", "ushort", "uint", "ulong", "float", "double", "byte []", "string"];
    private static readonly string[] arrOrmTypeName =
        ["int8", "int16", "int32", "int64", "uint8", "uint16", "uint32", "uint64", "float", "double", "data", "string"];

    /// <summary>
    /// en_DATATYPE_MAX is 12, one past the last name, so it throws an IndexOutOfRangeException.
    /// </summary>
    public static string GetCSTypeName(EN_DATATYPE_ID iID) => arrCSTypeName[(int)iID];

    public static string GetOrmTypeName(EN_DATATYPE_ID iID) => arrOrmTypeName[(int)iID];
}
