/*
 * Does small sums of linear algebra in doubles: a symmetric matrix kept as its upper six numbers,
 * and the vector that it multiplies. Matrices are built, summed up in place, then inverted or
 * multiplied into new ones. Both types are mutable structs, so what changes in place changes only
 * the copy it is called on.
 */
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A symmetric matrix of 3 by 3, in doubles: hard and soft things meet in one sum.</summary>
internal struct Block(double xx, double xy, double xz, double yy, double yz, double zz)
{
    /// <summary>
    /// XY, XZ and YZ each stand for two mirrored cells.
    /// </summary>
    public double XX = xx, XY = xy, XZ = xz, YY = yy, YZ = yz, ZZ = zz;

    public static Block Even(double value) => new(value, 0, 0, value, 0, value);

    /// <summary>The same in all directions, and that much more along one.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Block Of(double even, double along, Vector3 n) =>
        new(even + along * n.X * n.X, along * n.X * n.Y, along * n.X * n.Z, even + along * n.Y * n.Y, along * n.Y * n.Z,
            even + along * n.Z * n.Z);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Add(in Block other, double times)
    {
        XX += other.XX * times;
        XY += other.XY * times;
        XZ += other.XZ * times;
        YY += other.YY * times;
        YZ += other.YZ * times;
        ZZ += other.ZZ * times;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public readonly Triple Times(in Triple v) =>
        new(XX * v.X + XY * v.Y + XZ * v.Z, XY * v.X + YY * v.Y + YZ * v.Z, XZ * v.X + YZ * v.Y + ZZ * v.Z);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public readonly Block Inverse()
    {
        // These cofactors of the first row serve twice: for the determinant and as the first row
        // of the result.
        var a = YY * ZZ - YZ * YZ;
        var b = XZ * YZ - XY * ZZ;
        var c = XY * YZ - XZ * YY;
        // The determinant must not be 0, or infinity and NaN fill the result without an exception.
        // Even(2) has a = 4 and determinant 8, so XX becomes 4 / 8 = 0.5.
        var f = 1 / (XX * a + XY * b + XZ * c);
        return new(a * f, b * f, c * f, (XX * ZZ - XZ * XZ) * f, (XY * XZ - XX * YZ) * f, (XX * YY - XY * XY) * f);
    }

    /// <summary>This, the other and this again, multiplied.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public readonly Block Around(in Block other)
    {
        // Rows equal columns here, so these are the columns of other times this.
        var a = other.Times(new(XX, XY, XZ));
        var b = other.Times(new(XY, YY, YZ));
        var c = other.Times(new(XZ, YZ, ZZ));
        // With the same symmetric matrix on both sides the product is symmetric again, so six
        // cells are enough.
        return new(XX * a.X + XY * a.Y + XZ * a.Z, XX * b.X + XY * b.Y + XZ * b.Z, XX * c.X + XY * c.Y + XZ * c.Z,
            XY * b.X + YY * b.Y + YZ * b.Z, XY * c.X + YY * c.Y + YZ * c.Z, XZ * c.X + YZ * c.Y + ZZ * c.Z);
    }
}

/// <summary>A vector in doubles.</summary>
internal struct Triple(double x, double y, double z)
{
    public double X = x, Y = y, Z = z;

    public static explicit operator Vector3(in Triple v) => new((float)v.X, (float)v.Y, (float)v.Z);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Add(Vector3 v, double times)
    {
        // The double factor widens each float before it is multiplied.
        X += v.X * times;
        Y += v.Y * times;
        Z += v.Z * times;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Take(in Triple v)
    {
        X -= v.X;
        Y -= v.Y;
        Z -= v.Z;
    }
}
