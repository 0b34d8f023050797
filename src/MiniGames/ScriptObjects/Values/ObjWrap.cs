namespace DiviveZeri.lib_Ordwin;

public interface IObjWrap
{
    object? GetObj();

    void SetObj(object? value);
}

/// <summary>Holds one value: a box that is used again for each event, or the written form of what is no plain text.</summary>
public class ObjWrap<T> : IObjWrap
{
    public T? obj;

    public object? GetObj() => obj;

    public void SetObj(object? value) => obj = (T?)value;
}

/// <summary>Whole numbers for places on a grid.</summary>
public record struct Vector2Int(int X, int Y);

/// <inheritdoc cref="Vector2Int"/>
public record struct Vector3Int(int X, int Y, int Z);

/// <summary>A colour in four bytes.</summary>
public record struct Color32(byte R, byte G, byte B, byte A);
