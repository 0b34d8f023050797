/*
 * Rubs pictures away under erasers, and changes what a camera sees. DrawMask builds its mask from
 * a target, clears dots while it is dragged and checks for the win at release. DrawMask2 clears
 * nothing: its routine hands the rubbed area to DrawBack, and the eraser with index 0 makes the
 * texture that the others on the same mask take over, so it has to be created first. Both find
 * their dots through CoverPicture. ChangePost and GaussianPost stand apart: they copy a camera's
 * picture through a material, and step aside while there is none.
 */
using System.Collections;
using KeshPuzzlewick.SampleFrame02.Scripts.PostEffect;

namespace KeshPuzzlewick.Scripts.Level
{
    /// <summary>Where an eraser has been, in dots of the picture. Both ends belong to it.</summary>
    public readonly record struct dV2(int index, int minX, int maxX, int minY, int maxY, float radius);
}

namespace KeshPuzzlewick.Scripts
{
    using KeshPuzzlewick.Scripts.Level;

    /// <summary>A picture that lets others show only where it is still whole.</summary>
    internal static class CoverPicture
    {
        /// <summary>What is fainter counts as clear.</summary>
        public const float Faint = 0.05f;

        /// <summary>The dot of a mask that lies under a point of the world.</summary>
        public static (int X, int Y) DotAt(SpriteMask mask, Vector3 point)
        {
            // Local units become dots, counted from the corner instead of the pivot: at 100 dots a
            // unit, a width of 200 and a pivot of 0.5, a local X of 0.5 gives 50 + 100 = 150.
            // Floor keeps a point just outside at -1, where a bare cast would give 0. The dot may
            // lie outside the picture, so callers have to cut it off.
            var sprite = mask.Sprite!;
            var local = mask.Transform.ToLocal(point);
            return ((int)MathF.Floor(local.X * sprite.PixelsPerUnit + sprite.Area.Width * sprite.Pivot.X),
                (int)MathF.Floor(local.Y * sprite.PixelsPerUnit + sprite.Area.Height * sprite.Pivot.Y));
        }

        /// <summary>
        /// Looks at each dot, so its cost grows with the area. An alpha of exactly Faint counts as
        /// clear.
        /// </summary>
        public static int CountClear(Texture picture)
        {
            var clear = 0;
            for (var y = 0; y < picture.Height; y++)
                for (var x = 0; x < picture.Width; x++)
                    if (picture[x, y].A <= Faint) clear++;
            return clear;
        }

        /// <summary>A texture of the mask's own, so that no other opening of the level sees what was rubbed away.</summary>
        public static Texture MakeOwn(SpriteMask mask)
        {
            var shown = mask.Sprite!;
            var own = new Texture(shown.Texture!.Width, shown.Texture.Height, [.. shown.Texture.Pixels]);
            // Pivot and dots per unit stay the same, so DotAt still finds the same places.
            mask.Sprite = new(own, null, shown.Pivot, shown.PixelsPerUnit);
            return own;
        }
    }

    /// <summary>Rubs a cover away under a point that moves with its object, and tells when nearly all is gone.</summary>
    public sealed class DrawMask : Component, IColliderTouch
    {
        private const float Enough = 0.95f;

        public SpriteMask mask = null!;

        /// <summary>The picture that is covered where it is not clear.</summary>
        public SpriteRenderer target = null!;

        /// <summary>The radius of a round brush.</summary>
        public float width = 50;

        /// <summary>
        /// A square brush reaches this many dots to each side, so the values are halves: a
        /// SquareWidth of 30 rubs up to 61 columns.
        /// </summary>
        public bool isSquare;
        public float SquareWidth, SquareHeight;
        public Vector3 Offset;
        /// <summary>
        /// Called at each release for which enough is gone, not only at the first.
        /// </summary>
        [NotStored] public Action? WinBack;

        private Texture maskTexture = null!;
        /// <summary>
        /// Dots that were clear before anybody rubbed. As a float it also keeps the division in
        /// CheckWin from being one of whole numbers.
        /// </summary>
        private float countOfTargetAlphaPixel;

        public static float Remap(float src, float from1, float to1, float from2, float to2) => (src - from1) / (to1 - from1) * (to2 - from2) + from2;

        public void CheckWin()
        {
            // Dots clear from the start count neither as work nor as done: of 10000 with 4000
            // clear, 6000 are left to rub, and 9700 clear ones make 5700 / 6000 = 0.95, just
            // enough.
            var all = maskTexture.Width * maskTexture.Height - countOfTargetAlphaPixel;
            if ((CoverPicture.CountClear(maskTexture) - countOfTargetAlphaPixel) / all >= Enough) WinBack?.Invoke();
        }

        protected override void OnCreate()
        {
            var picture = target.Sprite!.Texture!;
            maskTexture = new(picture.Width, picture.Height);
            for (var y = 0; y < picture.Height; y++)
                for (var x = 0; x < picture.Width; x++)
                    if (picture[x, y].A > CoverPicture.Faint) maskTexture[x, y] = Color.White;
            // Has to be counted before the first rub, since CheckWin measures against it.
            countOfTargetAlphaPixel = CoverPicture.CountClear(maskTexture);
            mask.Sprite = new(maskTexture, null, target.Sprite.Pivot, target.Sprite.PixelsPerUnit);
        }

        void IColliderTouch.OnTouchDrag()
        {
            if (!Enabled) return;
            // The brush sits at the object, not at the finger.
            var (px, py) = CoverPicture.DotAt(mask, Transform.Position + Offset);
            var (wide, high) = isSquare ? ((int)SquareWidth, (int)SquareHeight) : ((int)width, (int)width);
            // The row at top is not rubbed any more. With the brush wholly outside, top can fall
            // below bottom: at py = -80 and a reach of 50 it is -30 against 0, so no row is
            // visited and Apply is left out.
            var top = Math.Min(maskTexture.Height, py + high);
            var bottom = Math.Max(0, py - high);
            // In a round brush of 50, a dot 30 across and 40 up still goes, as 900 + 1600 is just
            // 50 * 50.
            for (var x = Math.Max(0, px - wide); x <= Math.Min(maskTexture.Width - 1, px + wide); x++)
                for (var y = bottom; y < top; y++)
                    if (isSquare || (px - x) * (px - x) + (py - y) * (py - y) <= wide * wide) maskTexture[x, y] = Color.Clear;
            if (top > bottom) maskTexture.Apply(bottom, top - bottom);
        }

        /// <summary>
        /// Counting goes through the whole texture, so it waits for the release instead of running
        /// at each drag.
        /// </summary>
        void IColliderTouch.OnTouchUp() => CheckWin();
    }

    /// <summary>One of several erasers: it only tells where it has been; the question rubs and counts.</summary>
    public sealed class DrawMask2 : Component
    {
        private const float PaintSeconds = 0.05f, RestSeconds = 0.1f;

        public SpriteMask mask = null!;
        /// <summary>
        /// Only 0 makes a texture of its own; others use what the mask holds when they are created.
        /// </summary>
        public int index = -1;
        [NotStored] public Action<dV2>? DrawBack;

        private Vector3 lastPosition;
        /// <summary>
        /// Half the width, half the height and the radius, in dots of the mask. They are measured
        /// once, so later scaling does not change them.
        /// </summary>
        private float spriteWidth, spriteHeight, cirleR;

        /// <summary>What all of them rub.</summary>
        public Texture maskTexture { get; private set; } = null!;

        public IEnumerator LoopCheck()
        {
            while (true)
            {
                // The distance is squared, so less than 0.00001 units counts as resting. While
                // switched off, lastPosition stays, and a move made meanwhile is told once it is
                // on again.
                if (!Enabled || Vector3.DistanceSquared(Transform.Position, lastPosition) < 1e-10f)
                {
                    yield return Wait.Seconds(RestSeconds);
                    continue;
                }

                lastPosition = Transform.Position;
                var (px, py) = CoverPicture.DotAt(mask, lastPosition);
                var width = maskTexture.Width;
                var height = maskTexture.Height;
                // Cut off at the picture's edge: a centre at 10 with a half width of 20.5 gives 0
                // to 30.
                DrawBack.Tell(new dV2(index, Edge(px - spriteWidth, width), Edge(px + spriteWidth, width), Edge(py - spriteHeight, height),
                    Edge(py + spriteHeight, height), cirleR));
                yield return Wait.Seconds(PaintSeconds);
            }

            static int Edge(float place, int most) => (int)Math.Clamp(place, 0, most);
        }

        protected override void OnCreate()
        {
            lastPosition = Transform.Position;
            maskTexture = index == 0 ? CoverPicture.MakeOwn(mask) : mask.Sprite!.Texture!;
            // Dots for one unit of the world: 100 a unit on a mask scaled by 2 makes 50. Only the
            // X scale is used, for heights too.
            var dots = mask.Sprite!.PixelsPerUnit / mask.Transform.WorldScale.X;
            var size = Get<SpriteRenderer>()!.Bounds.Size / 2 * dots;
            spriteWidth = size.X;
            spriteHeight = size.Y;
            cirleR = Get<CircleCollider2D>()!.Radius * Transform.WorldScale.X * dots;
        }

        protected override void OnStart() => StartRoutine(LoopCheck());
    }

    /// <summary>Dyes what a camera sees, up to a distance from the middle.</summary>
    public sealed class ChangePost : PostEffectBase, IPictureHook
    {
        public string ChangeShader = "";
        public Color color = Color.White;

        /// <summary>0 to 1.</summary>
        public float radius;

        public Texture? maskTex;
        public Vector4 TillingAndOffset = new(1, 1, 0, 0);

        private Material? _material;

        /// <summary>
        /// Each reading hands the last material back to the check and keeps the answer, which may
        /// be null.
        /// </summary>
        public Material? material => _material = CheckShaderAndCreateMaterial(ChangeShader, _material);

        public PictureStage PictureStage => material == null ? PictureStage.None : PictureStage.All;

        public void OnPicture(RenderTexture source, RenderTexture destination)
        {
            // PictureStage is None without a material, and this relies on it.
            var effect = material!;
            effect.Values.Set("_Color", color);
            effect.Values.Set("_Radius", radius);
            effect.Values.Set("_MaskTex_ST", TillingAndOffset);
            // Without a texture, the material keeps the one it has.
            if (maskTex != null) effect.Values.Set("_MaskTex", maskTex);
            World.Drawing.Copy(source, destination, effect);
        }
    }

    /// <summary>Makes what a camera sees soft, so that a panel stands out.</summary>
    public sealed class GaussianPost : PostEffectBase, IPictureHook
    {
        private const float SizeStep = 0.6f;

        public string gaussianShader = "Pictures/Blur";

        /// <summary>0 to 10.</summary>
        public float BlurSize = 1;

        /// <summary>1 to 4.</summary>
        public int DownSample = 2;

        private Material? _material;

        public Material? material => _material = CheckShaderAndCreateMaterial(gaussianShader, _material);

        public PictureStage PictureStage => material == null ? PictureStage.None : PictureStage.All;

        /// <summary>
        /// Three rounds, each stronger by SizeStep: a BlurSize of 1 gives 1, 1.6 and 2.2. The first
        /// two write to smaller pictures, the last to the full destination.
        /// </summary>
        public void OnPicture(RenderTexture source, RenderTexture destination)
        {
            var drawing = World.Drawing;
            // At 0 the size is kept, because shrinking alone would soften the picture. Otherwise
            // DownSample divides, so it must not be 0.
            var factor = BlurSize == 0 ? 1 : DownSample;
            var a = drawing.Borrow(source.Width / factor, source.Height / factor);
            var b = drawing.Borrow(source.Width / factor, source.Height / factor);
            Soften(source, a, 0);
            Soften(a, b, 1);
            Soften(b, destination, 2);
            // Only now, as the last round still reads b. What is borrowed for a picture goes back
            // with it.
            drawing.GiveBack(a);
            drawing.GiveBack(b);
        }

        private void Soften(Texture from, RenderTexture to, int round)
        {
            material!.Values.Set("_Strength", BlurSize + round * SizeStep);
            World.Drawing.Copy(from, to, material);
        }
    }
}
