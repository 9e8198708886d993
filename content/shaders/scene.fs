// Draws all models. FUR: cats' coats. TEXTURED: the colour is multiplied by a texture. SOFT: a wide shadow filter.
// LAND: the painted ground; with WATER, the sea around it. PUFF: clouds in the light. SHELL: shells of light and haze.
// EYES: the eyes in the darkness, the only thing that shines there.
// The following are only set for software renderers, which compute both sides of every "if". COARSE: pixels are wider than a model's
// details. The others leave out effects that wouldn't be seen: NO_NIGHT where no darkness is near, NO_STROKES without leaves and water,
// NO_LAMPS without lamps.
in vec3 world;
in vec3 normal;
in vec2 uv;
in vec4 paint;                       // display colour; in alpha how much of the sky is visible from here
flat in vec3 foot;
#ifdef LAND
in vec2 land;
uniform sampler2D _Paint;            // the land from above; alpha is its height, with 0.5 at the water's surface
#endif

uniform vec4 _Tint = vec4(1.0);
uniform float _Alpha = 1.0;
uniform float _Wash;                 // how much a model's own colours are faded, so that any tint shows on it
uniform float _Highlight = 1.0;      // how bright a cat is
uniform float _Mixing;               // how pale a cloud is
uniform vec4 _MistColor = vec4(0.385, 0.305, 0.585, 1.0);   // the haze deep in the darkness
uniform float _InsideAlpha = 1.0;
uniform float _OutsideAlpha;
uniform float _InsideSmoothness;
uniform float _OutsideSmoothness;
uniform sampler2D picture;           // the model's texture: a cat's coat or its sheet of faces
uniform sampler2D detailMap;         // a seamless texture of short brush strokes
uniform sampler2D shadowMap;
uniform mat4 sunMatrix;
uniform vec3 sunDirection;
uniform vec2 cell;                   // offset into the face sheet
out vec4 color;

const vec3 dusk = vec3(0.250, 0.175, 0.50), midnight = vec3(0.125, 0.085, 0.295);

float sunlight(vec3 p, vec3 n) {
    vec3 s = (sunMatrix * vec4(p + n * 0.06, 1.0)).xyz * 0.5 + 0.5;
    if (s.x < 0.0 || s.y < 0.0 || s.x > 1.0 || s.y > 1.0) return 1.0;
    vec2 size = vec2(textureSize(shadowMap, 0)), at = s.xy * size - 0.5, f = fract(at);
    vec2 b = (floor(at) + 0.5) / size, o = 1.0 / size;
    float z = s.z - 0.0006;
#ifdef SOFT
    float sum = 0.0;                 // the mean of 3 x 3 bilinear samples, which need only 4 x 4 texels
    for (int y = -1; y <= 2; y++)
        for (int x = -1; x <= 2; x++) {
            float wx = x == -1 ? 1.0 - f.x : x == 2 ? f.x : 1.0;
            float wy = y == -1 ? 1.0 - f.y : y == 2 ? f.y : 1.0;
            sum += wx * wy * step(z, texture(shadowMap, b + o * vec2(x, y)).r);
        }
    return sum / 9.0;
#else
    float a = step(z, texture(shadowMap, b).r), c = step(z, texture(shadowMap, b + vec2(o.x, 0.0)).r);
    float d = step(z, texture(shadowMap, b + vec2(0.0, o.y)).r), e = step(z, texture(shadowMap, b + o).r);
    return mix(mix(a, c, f.x), mix(d, e, f.x), f.y);
#endif
}

#ifdef FUR
uniform sampler2D _NormalMap;        // seamless, repeated over the coat; other models have no texture coordinates for it
uniform float _Bump;                 // the strength of the normal map
uniform float _BumpControl;          // 0 switches the normal map off

vec3 bumped(vec3 n) {
    if (_Bump * _BumpControl <= 0.0 || textureSize(_NormalMap, 0).x == 1) return n;     // 1 pixel wide: no normal map is set
    // The models have no tangents, so these are derived from how position and coordinates change between pixels.
    vec3 right = cross(dFdy(world), n), up = cross(n, dFdx(world));
    vec3 tangent = right * dFdx(uv.x) + up * dFdy(uv.x), bitangent = right * dFdx(uv.y) + up * dFdy(uv.y);
    float scale = inversesqrt(max(max(dot(tangent, tangent), dot(bitangent, bitangent)), 1e-30)) * sign(dot(right, dFdx(world)));
    vec2 slope = (texture(_NormalMap, uv * 5.0).rg * 2.0 - 1.0) * _Bump * scale;
    return normalize(n + tangent * slope.x + bitangent * slope.y);
}
#endif

float lamplight(vec3 p) {            // in dark scenes, only things near a lamp are visible
    if (_LightsMinTreshold >= 1.0) return 1.0;
    float most = _LightsMinTreshold;
    for (int i = 0; i < 4; i++)
        most = max(most, 1.0 - smoothstep(0.35, 1.0, distance(p, _LightsParams[i].xyz) / max(_LightsParams[i].w, 0.001)));
    return most;
}

vec3 grade(vec3 c) {                 // tone mapping: from linear light to display colours, with violet shadows
    c *= 0.84;
    c = sqrt(max(c * (1.0 + c * 0.10) / (1.0 + c * 0.82) * 1.12, 0.0));
    float l = dot(c, vec3(0.3, 0.59, 0.11));
    c = mix(vec3(l), c, 1.05) + (1.0 - l) * (1.0 - l) * vec3(0.030, 0.008, 0.050);
    c = mix(c, c * c * (3.0 - 2.0 * c), 0.22);
    return limited(c);
}

// In half darkness, models keep some of their own colours.
float dimmed(float darkness) { return smoothstep(0.0, 0.68, darkness) * mix(0.74, 1.0, smoothstep(0.72, 0.95, darkness)); }

// The displayed colour of the calm haze that lies over the darkness, level with the grass.
vec3 haze(vec2 at, vec4 here) {
    float band = sin(dot(at, vec2(0.19, 0.22)) + 1.6 * sin(dot(at, vec2(0.09, -0.08)) + time * 0.05));
    vec3 c = mix(vec3(0.480, 0.395, 0.715), _MistColor.rgb, smoothstep(0.45, 0.95, here.b)) * (1.0 + 0.035 * band);
    return atNight(c, length(at - landArea.xy - 0.5 / landArea.zw));
}

void main() {
    vec3 n = normalize(normal), v = normalize(eye - world), albedo = paint.rgb;
    vec2 above = (world.xz - landArea.xy) * landArea.zw;
    float glow = 0.0, ao = paint.a, alpha = 1.0;
    // For a point below the haze, sample the darkness where the line of sight enters the haze, or the haze would have a step at the shore.
    vec2 at = world.xz + v.xz * max(-world.y, 0.0) / max(v.y, 0.1);
#ifdef NO_NIGHT
    const vec4 here = vec4(0.0);
#else
    vec4 here = texture(landMap, (at - landArea.xy) * landArea.zw);
#endif
    float hidden = smoothstep(0.70, 0.98, here.r) * (1.0 - smoothstep(0.1, 1.5, world.y));
#ifdef LAND
    if (hidden >= 1.0) { color = vec4(haze(at, here), 1.0); return; }
#endif

    // --- surface
#ifdef FUR
    n = bumped(n);
#endif
#ifdef TEXTURED
    vec4 t = texture(picture, uv + cell);
    if (t.a < 0.02) discard;
    albedo *= t.rgb;
    alpha = t.a;
#ifndef FUR
    alpha *= smoothstep(0.02, 0.2, dot(n, v));                         // a face lies above the fur: fade it out where seen edge-on
#endif
#else
    glow = max(uv.x, 0.0);
#ifndef NO_STROKES
    // A negative uv.x is the speed of running water, whose glints drift and waver.
    float flow = min(uv.x, 0.0), wet = min(-flow, 1.0);
    vec2 waver = abs(fract(world.zx * 0.6 + time / TURN) - 0.5);
    vec2 grain = world.xz * (0.22 - 0.10 * wet) + world.yy * vec2(0.19, 0.27);
    float stroke = texture(detailMap, grain + flow * time / TURN * vec2(0.07, 0.05) + 0.05 * wet * waver).r;
    albedo += wet * max(2.4 * stroke - 1.18, 0.0);
    if (uv.y > 0.001 && uv.y < 0.99) albedo *= 0.80 + 0.40 * stroke;   // only on leaves: uv.y of swaying cloth is negative
#endif
#endif
#if defined(WATER)
    // The picture ends shortly before the darkness hides the coast. Beyond the picture, the coast goes on at a slant, and the sea deepens.
    vec2 inside = clamp(land, 0.002, 0.998), beyond = land - inside;
    vec2 nearest = clamp(inside + 0.5 * beyond.yx, 0.002, 0.998);
    // Read only the finest mipmap: at the picture's edge, the coarser ones mix in the land from its other side.
    float deep = (textureLod(_Paint, nearest, 0.0).a - 0.5) * -2.0 * (1.0 + 4.0 * length(beyond));      // the depth of the water
    vec2 sea = world.xz * _WaveParams.y / _WaveParams.z;
    float now = time * _WaveParams.x;
    // The town's camera always looks in the same direction. Turn the waves, so that their crests lie across its view.
    vec2 across = vec2(sea.x + sea.y, sea.x - sea.y) + 0.6 * sin(sea * 0.9 + now * 0.3);
    float crest = texture(detailMap, across * vec2(0.034, 0.016) + now / TURN * vec2(0.02, 0.01)).r;
    float wave = 0.5 * _WaveParams.w * (sin(across.x * 0.37 + 1.5 * sin(across.y * 0.16) + now * 0.4) + sin(across.x * 0.21 - across.y * 0.13 - now * 0.3));
    float line = abs(deep - 0.26 - 0.06 * sin(_Foam.x * 3.14159) - 0.05 * wave);
    float foam = 1.55 - smoothstep(_Foam.y - 0.06, _Foam.y, deep + 0.04 * wave) - 0.55 * smoothstep(0.02, 0.05, line);
    albedo = mix(vec3(0.52, 0.90, 0.84), vec3(0.24, 0.62, 0.78), smoothstep(0.0, 0.85, deep)) + 0.035 * wave;
    albedo = mix(albedo, vec3(1.0), clamp(foam, 0.0, 1.0));
    glow = _Caustics.y * smoothstep(0.0, 0.08 * _Caustics.x, crest - 0.54);
#elif defined(LAND)
    float strokes = texture(detailMap, world.xz * 0.21).r * 0.7 + texture(detailMap, world.zx * 0.083).r * 0.3;
    albedo = mix(albedo, texture(_Paint, clamp(land, 0.001, 0.999)).rgb, smoothstep(0.55, 0.85, n.y));
    albedo *= 1.0 + (strokes - 0.5) * 0.42;
    ao *= 1.0 - texture(landMap, above).g;
#endif

    // --- light: soft sunlight with a slight toon step, light from the sky and the ground, and violet ambient occlusion
    vec3 sun = _DiffuseTint.rgb * _DiffuseMult, sky = _SkyTint.rgb * _AmbientMult;
    vec3 edge = sun * 0.40 + sky * 0.58;
    albedo *= albedo;
    float wrapped = clamp((dot(n, sunDirection) + 0.35) / 1.35, 0.0, 1.0);
    float lit = mix(wrapped, smoothstep(0.18, 0.62, wrapped), 0.55);
#ifndef NO_SHADOWS
    lit *= sunlight(world, n);
#endif
#if defined(COARSE) && !defined(TEXTURED) && !defined(LAND)
    // Along edges, light and shade change within one pixel. Soften both, or dark beads would appear on the ridges of roofs.
    float mixed = smoothstep(0.3, 1.2, dot(fwidth(vec4(n, 2.4 * ao)), vec4(1.0)));
    ao = mix(ao, max(ao, 0.65), mixed);
    lit = mix(lit, max(lit, 0.25), mixed);
#endif
    vec3 ambient = mix(_AmbientTint.rgb * _AmbientMult, sky, n.y * 0.5 + 0.5) * mix(_DiffuseShadowTint.rgb, vec3(1.0), ao);
    vec3 c = albedo * (ambient + sun * lit * (0.55 + 0.45 * ao));
    float rim = 1.0 - max(dot(n, v), 0.0);
    rim *= rim;
#ifdef FUR
    c += (albedo * 0.65 + 0.10) * edge * rim * (0.35 + 0.65 * lit) * ao * 1.1;          // a bright rim around the fur
    c += albedo * vec3(0.9, 0.28, 0.16) * smoothstep(0.0, 0.3, wrapped) * (1.0 - smoothstep(0.3, 0.62, wrapped)) * 0.16;
    c *= _Highlight;
#else
    c += albedo * edge * rim * rim * 0.35 * ao;
#endif
#ifndef NO_LAMPS
    c *= lamplight(world);
#endif
    c += albedo * glow * vec3(2.6, 1.9, 1.1);

    // --- fog and darkness
    float far = max(distance(eye, world) - focus, 0.0);
    vec4 fog = mix(_FogColor, _DensityFogColor, clamp((far - _Fog.x) / max(_Fog.y - _Fog.x, 0.001), 0.0, 1.0));
    c = mix(c, fog.rgb, fog.a);
#if defined(EYES)
    c = vec3(2.6, 1.25, 0.16) * glow;
#elif defined(SHELL)
    float facing = smoothstep(0.499 - _OutsideSmoothness * 0.5, 0.501 + _InsideSmoothness * 0.5, abs(dot(n, v)));
    alpha = mix(_OutsideAlpha, _InsideAlpha, facing);
    c = paint.rgb * paint.rgb * 1.6;
#elif defined(PUFF)
    float top = smoothstep(0.05, 1.0, dot(n, sunDirection)) * 0.7 + 0.3 * smoothstep(-0.5, 1.0, n.y);
    c = mix(vec3(0.30, 0.15, 0.60), vec3(2.3, 1.32, 1.45), top) * (0.6 + 0.4 * ao);
    c = mix(c, vec3(1.9, 1.6, 2.3), 0.3 * _Mixing);
    c = mix(c + vec3(0.35, 0.18, 0.40) * rim * rim, fog.rgb, min(fog.a * 1.6, 1.0));
#else
    float dark = dimmed(here.r);
    dark *= 0.86 + 0.14 * smoothstep(0.35, 0.68, here.b);              // the town's light reaches a little way in
#if !defined(LAND) && !defined(SKIN) && !defined(NO_NIGHT)
    // Above the grass, a tree or a house is as dark as the ground at its foot.
    float whole = dimmed(texture(landMap, (foot.xz - landArea.xy) * landArea.zw).r);
    dark = mix(dark, whole, smoothstep(0.2, 0.7, world.y));
#endif
    vec3 air = mix(dusk, midnight, sqrt(smoothstep(0.2, 1.0, here.b)));
    float grey = sqrt(dot(albedo, vec3(0.3, 0.5, 0.2)));
    vec3 night = air * daylight() * (0.2 + grey * (0.55 + 1.6 * lit) * (0.3 + 0.7 * ao) + 0.5 * rim * ao);
    c *= mix(vec3(1.0), vec3(0.62, 0.62, 0.95), smoothstep(0.15, 0.9, here.b));
    c *= mix(vec3(1.0), vec3(0.9, 0.3, 1.6), dark);                    // without this, green would turn grey on its way to violet
    c = mix(sqrt(c), sqrt(night), dark);                               // in linear light, the day would reach far into the night
    c *= c;
#endif
    c = grade(c);
#if !defined(EYES) && !defined(SHELL) && !defined(PUFF)
    // In half darkness, the ground shows through the haze.
    float thin = 0.55 * smoothstep(0.05, 0.62, here.r) * (1.0 - smoothstep(0.0, 1.5, world.y));
    c = mix(c, haze(at, here), max(hidden, thin));
#endif
    c = mix(c, vec3(0.45 + 0.6 * dot(c, vec3(0.33))), _Wash);
    color = vec4(c * _Tint.rgb, alpha * _Tint.a * _Alpha);
}
