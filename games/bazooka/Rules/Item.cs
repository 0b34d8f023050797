using RocketRound.Manager;

namespace RocketRound.Entities
{
    /// <summary>Wood, stone, powder: its name says which.</summary>
    public sealed class Item : Component, IContactHooks
    {
        private const int GoneAfter = 100, Most = 20;

        /// <summary>1 is what is seen of powder.</summary>
        public SceneObject?[] explosion = [];

        /// <summary>Whoever knocks faster is heard.</summary>
        public float maxSpeed = 2;

        /// <summary>How far powder throws.</summary>
        public float radius = 0.5f;

        /// <summary>What one sees of it.</summary>
        public SceneObject Looks = null!;

        private SoundSource? audioSou;
        private bool isExploded;
        private bool isClear;

        private static RocketRoundLevel Level => RocketRoundLevel.Instance!;

        private bool IsPowder => Name == "zhayaotong";

        /// <summary>All near it are thrown.</summary>
        public void HitPowerKeg(Contact collision)
        {
            foreach (var near in World.Physics2D.OverlapAll(Probe.Ball(radius), Transform.Position, triggers: false).Take(Most))
                if (near.Object.Name == "Enemy") near.Object.Get<Enemy>()!.OnDie();
            if (collision.OtherObject.Name == "mutou") return;
            isExploded = true;
            Looks.SetActive(false);
            if (explosion[1] is { IsDestroyed: false } effect) World.Instantiate(effect, Transform.Position with { Z = -1 }).SetActive(true);
            Level.tiemSvc.AddTimerTask(_ =>
            {
                if (this != null) Object.Destroy();
            }, GoneAfter);
        }

        public void playHitWood()
        {
            if (audioSou == null) return;
            audioSou.Sound = Level.audioClips[2];
            audioSou.Play();
        }

        public void HitWood()
        {
            playHitWood();
            if (isClear) return;
            Level.ClearFreeze();
            isClear = true;
        }

        void IContactHooks.OnContactEnter(Contact contact)
        {
            if (IsPowder && !isExploded && (contact.Speed > maxSpeed || contact.OtherObject.Get<Bullet>() != null)) HitPowerKeg(contact);
            if (contact.Speed <= maxSpeed) return;
            if (Name.Contains("shitou")) Level.PlayAudio(Level.audioClips[5]);
            else if (Name == "mutou") playHitWood();
            else Level.PlayAudio(Level.audioClips[4]);
        }

        protected override void OnCreate()
        {
            if (Name == "mutou") audioSou = Object.GetOrAdd<SoundSource>();
        }
    }
}

namespace RocketRound.Common
{
    /// <summary>Leaves something behind when its object is switched off.</summary>
    public sealed class LifeToEnd : Component
    {
        public SceneObject explosionPrefab = null!;

        protected override void OnDisable()
        {
            // When it is destroyed, or all around it is, nobody looks.
            if (!Object.IsSelfActive) World.Instantiate(explosionPrefab, Transform.Position, parent: Transform.Parent).SetActive(true);
        }
    }

    /// <summary>Pushes what stands near, once, when it appears.</summary>
    public sealed class Blast : Component
    {
        /// <summary>Degrees a second for what stands at its edge: it loses its feet. Without any chance the same shot always does the same.</summary>
        private const float Twist = 60;

        public float Radius = 2.5f;
        public float Strength = 8;

        protected override void OnStart()
        {
            var place = Transform.Position with { Z = 0 };
            foreach (var body in World.Physics2D.OverlapAll(Probe.Ball(Radius), place, triggers: false).Select(part => part.Body).OfType<Body>().Distinct())
            {
                if (body.Kind != BodyKind.Dynamic) continue;
                var way = body.Center - place;
                var share = 1 - Math.Min(way.Length() / (Radius * 1.5f), 0.8f);
                body.AddForce((way.LengthSquared() < 0.01f ? Vector3.UnitY : Vector3.Normalize(way + new Vector3(0, 0.4f, 0))) * (Strength * share),
                    Push.Velocity);
                body.Spin += new Vector3(0, 0, Twist * Math.Clamp(way.X / Radius, -1, 1));
            }

            World.MainCamera!.Transform.Shake(new(0.25f, 0.25f, 0), 0.25f, 14);
        }
    }
}
